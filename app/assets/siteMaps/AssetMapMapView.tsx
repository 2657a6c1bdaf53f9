import { useState } from 'react';
import { Image, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import type { Size } from '@/app/kit/pictures/zoom';
import { ZoomView } from '@/app/kit/pictures/ZoomView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { getImage } from '@/KorvaneLib/files/getImage';
import { pictureSize } from '@/platform/files/pictureSize';
import { AssetMapPopover } from './AssetMapPopover';
import { fitImage, isAssetPoint, placeOf, type SitePoint } from './sitePoints';

/** By the whole zoom. Points grow with the image, but less than it. */
const ICON_SIZES = [30, 25, 20, 15];
const FIRST_ICON_SIZE = 25;

/** Null when there is no file, or it is no picture. */
async function readSiteImage(fileID: string | null): Promise<(Size & { uri: string }) | null> {
  const image = await getImage(fileID);
  if (!image) return null;
  const uri = `data:image/jpg;base64,${image.data}`;
  const size = await pictureSize(uri).catch(() => null);
  return size?.width && size.height ? { uri, ...size } : null;
}

interface AssetMapMapViewProps {
  /** Key the view by it: nothing of another group may stay. */
  assetGroup: AssetGroupRow;
  showsHealth: boolean;
  onAssetGroupPressed: (group: AssetGroupRow) => void;
  onAssetPressed: (assetID: string | null) => void;
}

/** The site image of a group, with its assets and the groups under it as points. */
export function AssetMapMapView({
  assetGroup,
  showsHealth,
  onAssetGroupPressed,
  onAssetPressed,
}: AssetMapMapViewProps) {
  const { assetGroupID, assetMapFileID } = assetGroup;
  const changes = useChanges('Asset', 'AssetGroupAsset', 'AssetGroups');
  const { value: assets = [] } = useRead(
    () => tables.Asset.getAssetPoints(assetGroupID!),
    [assetGroupID, changes],
  );
  const { value: groups = [] } = useRead(
    () => tables.AssetGroups.getAssetGroupPoints(assetGroupID!),
    [assetGroupID, changes],
  );
  const { value: image, reading, again } = useRead(() => readSiteImage(assetMapFileID), [assetMapFileID]);
  const [area, setArea] = useState<Size | null>(null);
  const [wholeZoom, setWholeZoom] = useState<number | null>(null);
  const [popover, setPopover] = useState<SitePoint | null>(null);

  if (reading) return <ListActivityIndicator />;
  if (!image) {
    return (
      <EmptyState
        icon={Images.MAP_OUTLINE}
        text={translator('scenes.assetmaps.assetmap.mapnotfound')}
        actionText={translator('utils.alerts.actions.retry')}
        onAction={again}
      />
    );
  }

  const fitted = area && fitImage(image, area);
  const zoom = wholeZoom ?? 1;
  const iconSize = (wholeZoom && ICON_SIZES[wholeZoom - 1]) || FIRST_ICON_SIZE;
  const onZoom = (exact: number) =>
    setWholeZoom((now) => (Math.round(exact) === (now ?? 1) ? now : Math.round(exact)));

  const renderPoint = (point: SitePoint) => {
    const place = fitted && placeOf(point, fitted);
    if (!place) return null;
    const [key, name] = isAssetPoint(point)
      ? [point.assetID, point.unitID]
      : [point.assetGroupID, point.description];
    // Drawn large and shrunk by the zoom, so that its room for a finger doesn't grow over its neighbours.
    const size = Math.max(TOUCH_SIZE, iconSize * zoom);
    const box = {
      left: place.left - size / 2,
      top: place.top - size / 2,
      width: size,
      height: size,
      transform: [{ scale: 1 / zoom }],
    };
    return (
      <Pressable
        key={key}
        {...testProps(`${name} Point`)}
        onPress={() => setPopover(point)}
        style={[globalSS.positionAbs, box]}
      >
        <Icon
          name={Images.CIRCLE_SLICE_8}
          size={iconSize * zoom}
          color={(showsHealth && point.hexCode) || globalStyles.colorAction}
        />
      </Pressable>
    );
  };

  const closePopover = (target?: SitePoint) => {
    setPopover(null);
    if (!target) return;
    if (isAssetPoint(target)) onAssetPressed(target.assetID);
    else onAssetGroupPressed(target);
  };

  return (
    <View style={globalSS.flex1} onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}>
      {fitted ? (
        <ZoomView size={{ width: fitted.width, height: fitted.height }} onZoom={onZoom}>
          <Image
            {...testProps('Site Image')}
            source={{ uri: image.uri }}
            resizeMode="contain"
            style={{ width: fitted.width, height: fitted.height }}
          />
          {[...assets, ...groups].map(renderPoint)}
        </ZoomView>
      ) : null}
      {popover ? (
        <AssetMapPopover data={popover} showAssetHealth={showsHealth} onCloseEvent={closePopover} />
      ) : null}
    </View>
  );
}
