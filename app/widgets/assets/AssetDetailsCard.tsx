/*
 * Shows one asset as a card: picture, title, details in two columns and notes, with a gallery that
 * opens from the picture. useDetailRows joins the rows made from the asset itself with the custom
 * fields read from the database, and the card cuts that list short until it is expanded. On a
 * tablet the title and rows stand beside the picture inside one pressable area; on a phone the
 * rows come below, and a status badge joins the title. The gallery is open as long as the state
 * holds a list of files.
 */
import { useState } from 'react';
import { LayoutAnimation, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { CustomFieldDataTypes } from '@/app/constants/customFields';
import { ImageSizes } from '@/app/constants/images';
import { UserSettings } from '@/app/constants/seededIDs';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf } from '@/app/strings/translator';
import { FileView } from '@/app/widgets/attachments/FileView';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { type AssetDetailRow, getAssetDetailsData } from '@/app/widgets/scanner/getAssetDetailsData';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetDetails } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import { CUSTOM_FIELD_TABLES } from '@/KorvaneLib/Database/tables/forms/customFieldQueries';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import Korvane from '@/KorvaneLib/server/Korvane';
import { AssetGallery } from './AssetGallery';
import { readAssetFiles } from './assetPictures';

/** How many rows show before the person asks for more. */
const FIRST_ROWS = 6;

const text = textsOf('scenes.reliability.assetdetails');

async function getCustomFields(
  assetID?: string | null,
  assetTypeID?: string | null,
): Promise<AssetDetailRow[]> {
  // No asset, no query: the hook below calls this with undefined IDs when the card has nothing to
  // show.
  if (!assetID) return [];
  const fields = await tables.CustomFields.getCustomFieldViewWithValuesByAsset({ assetID, assetTypeID });
  // An empty list drops a field and a list of one keeps it. Just null and undefined count as no
  // value, so 0, false and an empty text still get a row.
  return fields.flatMap(({ customFieldID, name, dataType, fieldValue: { value, displayValue } }) => {
    if (value === null || value === undefined) return [];
    // This is the fallback: a displayValue that isn't empty wins. A value of 2.5 with the
    // displayValue "2.5 bar" shows "2.5 bar"; with an empty one it shows what shownNumber makes of
    // "2.5".
    const written = dataType === CustomFieldDataTypes.NUMBER ? shownNumber(String(value)) : String(value);
    return [{ id: customFieldID!, title: name ?? '', value: displayValue || written }];
  });
}

function useDetailRows(asset: AssetDetails | null): AssetDetailRow[] {
  const pinned = useAppSelector(
    (state) => state.userSettingsReducer.userSettings[UserSettings.PINNED_ASSET_HEADER_INFO_SETTINGS],
  );
  // Both IDs are undefined without an asset, so the hooks below still run in the same order on
  // each render.
  const { assetID, assetTypeID } = asset ?? {};
  // The result of useChanges is one of the dependencies, so a change in the custom field tables
  // leads to a new read. Until the first read has answered, the empty default stands in and the
  // card shows the asset's own rows.
  const { value: customRows = [] } = useRead(
    () => getCustomFields(assetID, assetTypeID),
    [assetID, assetTypeID, useChanges('CustomFields', ...CUSTOM_FIELD_TABLES)],
  );
  if (!asset) return [];
  // The employee counts only if the asset holds an ID for one; otherwise null is passed on in its
  // place.
  const responsibleEmployee = asset.responsibleEmployeeID ? asset.responsibleEmployee : null;
  // The order decides what a closed card shows. With four rows of the asset and five custom ones,
  // the four and the first two custom rows are visible.
  return [
    ...getAssetDetailsData({ ...asset, responsibleEmployee }, typeof pinned === 'string' ? pinned : null),
    ...customRows,
  ];
}

/**
 * Without a style it takes the full width, as for the notes; the rows pass one that makes them
 * half as wide.
 */
const Detail = ({ title, value, style }: Omit<AssetDetailRow, 'id'> & { style?: ViewStyle }) => (
  <View style={[globalSS.pt10, globalSS.pr8, style]}>
    <Text selectable style={[globalSS.fs2, globalSS.uppercase, globalSS.color_label_secondary]}>
      {title}
    </Text>
    <Text selectable style={globalSS.fs3}>
      {value}
    </Text>
  </View>
);

interface AssetDetailsCardProps {
  /** Null for an asset that isn't on the device. */
  assetDetails: AssetDetails | null;
  /** On a tablet, for a tap on the title and the rows. */
  onEditClicked?: () => void;
}

/** What an asset is: its picture, its title, and what is known of it. The picture opens its attachments. */
export function AssetDetailsCard({ assetDetails: asset, onEditClicked }: AssetDetailsCardProps) {
  const rows = useDetailRows(asset);
  const [expandDetails, setExpandDetails] = useState(false);
  // Null means closed. An empty list opens the gallery too, so an asset without files can still be
  // given some.
  const [files, setFiles] = useState<NewFile[] | null>(null);
  // The files are read anew on each opening. If that fails, setFiles isn't reached: the gallery
  // stays closed and tellReadFailure gets the error.
  const [openGallery] = useAction(
    'AssetDetailsCard.openGallery',
    async () => asset && setFiles(await readAssetFiles(asset)),
    tellReadFailure,
  );

  // Six rows fit without a toggle; with seven, the first six show and the toggle appears.
  const hasMore = rows.length > FIRST_ROWS;
  // Short lists count as fully shown, which also lets the notes appear without a tap.
  const showsAll = expandDetails || !hasMore;
  const toggle = () => {
    // It animates the next layout, so it has to come before the change of state.
    LayoutAnimation.easeInEaseOut();
    setExpandDetails(!expandDetails);
  };
  const toggleText = text(expandDetails ? 'lessdetails' : 'moredetails');

  const { isTabletDevice } = Korvane;
  // The key makes React mount a new FileView when the kind of device changes, rather than hand
  // another image size to the old one.
  const picture = (
    <FileView
      key={String(isTabletDevice)}
      fileID={asset?.assetImageID}
      imageSize={isTabletDevice ? ImageSizes.large : ImageSizes.medium}
      imageTypeOnly
      onClickEvent={() => openGallery()}
    />
  );
  // Unit "P1" without a description gives "P1 - " and the "na" text; no asset gives that text
  // alone.
  const title = (
    <Text selectable role="heading" style={[globalSS.fs3point5, globalSS.fw_bold]}>
      {asset ? `${asset.unitID ?? ''} - ${asset.description || text('na')}` : text('na')}
    </Text>
  );
  // Used by both layouts. The notes aren't counted among the six rows, and they wait until the
  // whole list shows.
  const details = (
    <>
      <View style={[globalSS.flex_row, globalSS.flex_wrap]}>
        {(showsAll ? rows : rows.slice(0, FIRST_ROWS)).map(({ id, ...row }) => (
          <Detail key={id} {...row} style={styles.half} />
        ))}
      </View>
      {showsAll && asset?.notes ? <Detail title={text('notes')} value={asset.notes} /> : null}
    </>
  );

  // Without onEditClicked the tablet's pressable area is a plain group: it has no press handler,
  // and its opacity of 1 keeps it from dimming under a finger.
  return (
    <Card style={hasMore && globalSS.pb0}>
      {isTabletDevice ? (
        <Row style={globalSS.ai_flex_start}>
          {picture}
          <Pressable
            role={onEditClicked ? 'button' : 'group'}
            onPress={onEditClicked && preventDoubleTap(() => onEditClicked())}
            pressedOpacity={onEditClicked ? undefined : 1}
            style={styles.beside}
          >
            {title}
            {details}
          </Pressable>
        </Row>
      ) : (
        <>
          <Row>
            {picture}
            <View style={styles.beside}>
              {title}
              {asset?.assetStatus.name ? (
                <TextBadge
                  text={asset.assetStatus.name}
                  addlStyles={{ badge: styles.status, text: styles.statusText }}
                />
              ) : null}
            </View>
          </Row>
          {details}
        </>
      )}
      {hasMore ? (
        <View style={globalSS.mt10}>
          <Divider />
          <Pressable {...testProps(toggleText)} onPress={toggle}>
            <Text style={[globalSS.fs3, globalSS.color_action, globalSS.text_center]}>{toggleText}</Text>
          </Pressable>
        </View>
      ) : null}
      {asset && files ? <AssetGallery asset={asset} files={files} onClose={() => setFiles(null)} /> : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  half: { width: '50%', paddingRight: 8 },
  beside: { flex: 1, marginLeft: 16 },
  status: { alignSelf: 'flex-start', marginTop: 6, backgroundColor: globalStyles.colorBackgroundSecondary },
  statusText: { fontSize: 12, color: globalStyles.colorLabelPrimary },
});
