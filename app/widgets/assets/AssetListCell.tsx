/*
 * Draws one asset as a row: photo, an optional health score, title and location, then a chevron or
 * a check box, and a remove button if asked for. Photo, body and remove button are separate
 * targets for a tap. The row keeps no state of its own: a press hands the item to the caller, who
 * passes a new isSelected back. A changed photo is the exception to that path, as the row has it
 * stored by saveAssetPhoto.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Images, type ImageSize, ImageSizes } from '@/app/constants/images';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { smallIcon } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { FileView } from '@/app/widgets/attachments/FileView';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { saveAssetPhoto } from './assetPictures';
import { assetTitle } from './assetTitle';

/**
 * The first four fields have to be there, though a list needn't read the location, the score or
 * its colour if it doesn't show them.
 */
export type ListedAsset = Pick<AssetView, 'assetID' | 'assetImageID' | 'unitID' | 'description'> &
  Partial<Pick<AssetView, 'locationName' | 'healthScore' | 'hexCode'>>;

interface AssetListCellProps<Asset> {
  /**
   * Handed back unchanged to the callbacks, so a caller gets its own type with its extra fields.
   */
  item: Asset;
  /**
   * Without it the body of the row is disabled.
   */
  onPress?: (item: Asset) => void;
  /** A chevron in place of the check box. */
  hasLink?: boolean;
  /**
   * Has no effect together with hasLink.
   */
  selectable?: boolean;
  isSelected?: boolean;
  showRemoveButton?: boolean;
  onRemoveBtnPressed?: (item: Asset) => void;
  /** Whether the photo can be changed, or only looked at. */
  photoClickable?: boolean;
  imageSize?: ImageSize;
  /**
   * A missing score is shown as 0, and a missing colour falls back to the action colour.
   */
  showHealthScore?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** An asset in a list. A change of its photo is stored from here. */
export const AssetListCell = memoRow(function AssetListCell<Asset extends ListedAsset>({
  item,
  onPress,
  hasLink = false,
  selectable = true,
  isSelected = false,
  showRemoveButton = false,
  onRemoveBtnPressed,
  photoClickable = true,
  imageSize = ImageSizes.small,
  showHealthScore = false,
  style,
}: AssetListCellProps<Asset>) {
  // Also the accessibility value of the remove button, which tells apart buttons that all carry
  // the same word.
  const title = assetTitle(item);
  // The link wins: with selectable left at true and hasLink set, the row has a chevron and neither
  // the check box nor its role.
  const hasTick = selectable && !hasLink;
  // Stays undefined without a handler, which is what disables the body below.
  const press = onPress && (() => onPress(item));
  const remove = translator('global.remove');

  // Just a link is guarded against double taps, since a second tap could open the next screen
  // twice. A check box has to take two quick taps as on and off again.
  return (
    <Row style={[styles.row, style]}>
      <FileView
        fileID={item.assetImageID}
        imageSize={imageSize}
        imageTypeOnly
        readOnly={!photoClickable}
        onFileChangedEvent={(change) =>
          attempt('AssetListCell.savePhoto', () => saveAssetPhoto(item.assetID!, change))
        }
      />
      <Pressable
        {...testProps(title)}
        {...(hasTick && { role: 'checkbox', 'aria-checked': isSelected })}
        disabled={!press}
        onPress={press && hasLink ? preventDoubleTap(press) : press}
        pressedOpacity={0.5}
        style={styles.body}
      >
        {showHealthScore ? (
          <View style={[styles.score, { backgroundColor: item.hexCode || globalStyles.colorAction }]}>
            <Text style={[globalSS.fs3, globalSS.fw_bold, globalSS.color_white]}>
              {item.healthScore ?? 0}
            </Text>
          </View>
        ) : null}
        <View style={globalSS.flex1}>
          <Text style={globalSS.fs3}>{title}</Text>
          {item.locationName ? (
            <Text style={[globalSS.fs2, globalSS.color_Gray700]}>{item.locationName}</Text>
          ) : null}
        </View>
        {hasLink ? (
          <Icon name={Images.CHEVRON_RIGHT} size={26} color={globalStyles.colorIconSecondary} />
        ) : null}
        {hasTick ? <CheckBox value={isSelected} /> : null}
      </Pressable>
      {showRemoveButton ? (
        <Pressable
          {...testProps(remove)}
          accessibilityValue={{ text: title }}
          onPress={preventDoubleTap(() => onRemoveBtnPressed?.(item))}
        >
          <View style={styles.remove}>
            <Text style={[globalSS.fs2point5, globalSS.color_white]}>{remove}</Text>
          </View>
        </Pressable>
      ) : null}
    </Row>
  );
});

/**
 * The row has a minimum height rather than a fixed one, so it can grow with a location line or a
 * larger photo.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 50,
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 6,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  body: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  score: { ...smallIcon, alignItems: 'center', justifyContent: 'center', borderRadius: 10 },
  remove: { padding: 8, borderRadius: 4, backgroundColor: globalStyles.colorError },
});
