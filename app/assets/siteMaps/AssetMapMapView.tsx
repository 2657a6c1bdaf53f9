/*
 * Draws the site image of a group in a zoomable view, with its assets and subgroups as points on
 * it. Two reads run independently: the points, repeated when one of their tables changes, and the
 * image, tied to its file id. Nothing is drawn until both the picture's own size and that of the
 * screen area are known. Pressing a point opens a popover, and closing that with a target passes
 * the asset's id or the group to the caller.
 */
import { useMemo, useRef, useState } from 'react';
import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import type { Size } from '@/app/kit/pictures/zoom';
import { ZoomPicture } from '@/app/kit/pictures/ZoomPicture';
import { ZoomView } from '@/app/kit/pictures/ZoomView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { useFileRead } from '@/app/widgets/attachments/useFileRead';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { getImage } from '@/KorvaneLib/files/getImage';
import { pictureSize } from '@/platform/files/pictureSize';
import { AssetMapPopover } from './AssetMapPopover';
import { PointLayer } from './PointLayer';
import { fitImage, groupPoints, isAssetPoint, type SitePoint } from './sitePoints';

/** Null when there is no file, or it is no picture. */
async function readSiteImage(fileID: string | null): Promise<(Size & { uri: string }) | null> {
  const image = await getImage(fileID);
  if (!image) return null;
  const uri = `data:image/jpg;base64,${image.data}`;
  // A file that can't be measured gives null instead of rejecting, so it ends in the same empty
  // state as a missing one. A width or height of 0 is treated alike.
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
  // Keeps the last grouping so that the next read can hand it to `groupPoints`. A ref fits,
  // because changing it must not cause a render of its own.
  const drawn = useRef<readonly (readonly SitePoint[])[]>([]);
  const { value: points = [] } = useRead(async () => {
    const [assets, groups] = await Promise.all([
      tables.Asset.getAssetPoints(assetGroupID!),
      tables.AssetGroups.getAssetGroupPoints(assetGroupID!),
    ]);
    drawn.current = groupPoints([...assets, ...groups], drawn.current);
    return drawn.current;
  }, [assetGroupID, useChanges('Asset', 'AssetGroupAsset', 'AssetGroups', 'AssetHealthEventColor')]);
  const { value: image, reading, again } = useFileRead(() => readSiteImage(assetMapFileID), [assetMapFileID]);
  const [area, setArea] = useState<Size | null>(null);
  const [wholeZoom, setWholeZoom] = useState<number | null>(null);
  const [popover, setPopover] = useState<SitePoint | null>(null);
  // Null until the outer view has reported its layout, so the first pass with an image draws that
  // view empty. The memo keeps the same object until the image or the area changes.
  const fitted = useMemo(() => image && area && fitImage(image, area), [image, area]);

  // The spinner shows only when there is no image at hand; one already there stays during another
  // read. These early returns must stay below all hooks, whose order React needs unchanged.
  if (reading && !image) return <ListActivityIndicator />;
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

  // Only whole steps change the state, which spares a render for each small movement. Null counts
  // as 1: a zoom of 1.3 keeps null, 1.6 gives 2, 2.3 keeps 2, and 1.2 then gives 1.
  const onZoom = (exact: number) =>
    setWholeZoom((now) => (Math.round(exact) === (now ?? 1) ? now : Math.round(exact)));

  const closePopover = (target?: SitePoint) => {
    setPopover(null);
    // Without a target the popover was merely dismissed. Otherwise `isAssetPoint` narrows the
    // type, so what is left after it can be passed on as a group.
    if (!target) return;
    if (isAssetPoint(target)) onAssetPressed(target.assetID);
    else onAssetGroupPressed(target);
  };

  return (
    <View style={globalSS.flex1} onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}>
      {fitted ? (
        <ZoomView size={{ width: fitted.width, height: fitted.height }} onZoom={onZoom}>
          <ZoomPicture name="Site Image" uri={image.uri} size={image} />
          <PointLayer
            groups={points}
            image={fitted}
            wholeZoom={wholeZoom}
            showsHealth={showsHealth}
            onPress={setPopover}
          />
        </ZoomView>
      ) : null}
      {popover ? (
        <AssetMapPopover data={popover} showAssetHealth={showsHealth} onCloseEvent={closePopover} />
      ) : null}
    </View>
  );
}
