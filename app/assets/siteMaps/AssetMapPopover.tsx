/*
 * Draws a card over the current screen for one point of a site image, which stands either for a
 * single asset or for a group of them. The point is first reduced to a title, a subtitle, a
 * picture and whether it can be opened, so that the markup needs no further look at its kind. Each
 * way out ends in `onCloseEvent`: without an argument it just closes, with the point it opens
 * that. The card keeps no state, so it stays until the caller stops rendering it.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { isAssetPoint, type SitePoint } from './sitePoints';

interface AssetMapPopoverProps {
  data: SitePoint;
  /**
   * Puts a square with the health score before the title. Its colour is the point's own `hexCode`,
   * or the action colour where that is empty.
   */
  showAssetHealth: boolean;
  /** Gets the point when it is to be opened. */
  onCloseEvent: (target?: SitePoint) => void;
}

/** What a point of a site image stands for. A tap anywhere but on "View" closes it. */
export function AssetMapPopover({ data, showAssetHealth, onCloseEvent }: AssetMapPopoverProps) {
  // Drops whatever a press hands to its handler. Passed on as `target`, it would be taken for a
  // point to open.
  const close = () => onCloseEvent();
  // An asset can be opened in any case, a group just when it has a map file of its own. A group
  // "Hall" with 3 assets and no map gives "Hall", "3 Assets" and no "View". Groups have no
  // picture, so their "View" is the text alone.
  const { title, subtitle, imageID, canView } = isAssetPoint(data)
    ? { title: data.unitID, subtitle: data.description, imageID: data.assetImageID, canView: true }
    : {
        title: data.description,
        subtitle: `${data.assetCount} Assets`,
        imageID: null,
        canView: Boolean(data.assetMapFileID),
      };

  // The order matters: the backdrop fills the area and comes before the card, so the card lies on
  // top and gets its own taps. The backdrop is hidden from screen readers, which close the card by
  // its labelled heading row instead.
  return (
    <RenderModalView name={title ?? undefined} type={null} paddingTop={0} onBackPressed={close}>
      <View style={[globalSS.flex1, globalSS.ai_center, globalSS.jc_center]}>
        <Pressable
          accessible={false}
          aria-hidden
          tabIndex={-1}
          onPress={close}
          style={StyleSheet.absoluteFill}
        />
        <View style={styles.card}>
          <Pressable
            {...testProps(translator('spoken.close'))}
            accessibilityValue={{ text: `${title}, ${subtitle ?? ''}` }}
            onPress={close}
            style={globalSS.flex_row}
          >
            {showAssetHealth ? (
              <View style={[styles.score, { backgroundColor: data.hexCode || globalStyles.colorAction }]}>
                <Text style={[globalSS.fs3, globalSS.fw_bold, globalSS.color_white]}>{data.healthScore}</Text>
              </View>
            ) : null}
            <View style={[globalSS.flex_grow1, globalSS.flex_shrink1, globalSS.p10]}>
              <Text style={[globalSS.fs3, globalSS.fw_bold]}>{title}</Text>
              {subtitle ? (
                <Text style={[globalSS.fs2point5, globalSS.color_label_secondary]}>{subtitle}</Text>
              ) : null}
            </View>
            <Icon name={Images.CLOSE} size={20} color={globalStyles.colorGray600} style={globalSS.p10} />
          </Pressable>
          {canView ? (
            <Pressable
              {...testProps(translator('global.view'))}
              onPress={preventDoubleTap(() => onCloseEvent(data))}
            >
              <Divider />
              {imageID ? (
                <ImageView
                  imageID={imageID}
                  imageSize={ImageSizes.manual}
                  manualImageStyle={styles.picture}
                />
              ) : null}
              <Text style={[globalSS.fs3, globalSS.color_action, globalSS.text_center, globalSS.pv12]}>
                {translator('global.view')}
              </Text>
            </Pressable>
          ) : null}
        </View>
      </View>
    </RenderModalView>
  );
}

/**
 * The hidden overflow cuts the score square and the picture to the card's rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    minWidth: 200,
    maxWidth: '90%',
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  score: { width: 50, minHeight: 50, alignItems: 'center', justifyContent: 'center' },
  picture: { height: 100, borderBottomWidth: 1, borderColor: globalStyles.colorIconSecondary },
});
