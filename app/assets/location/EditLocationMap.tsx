import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf } from '@/app/strings/translator';
import { MapBox } from '@/app/widgets/maps/mapControls';
import { MapPinSVG } from '@/app/widgets/maps/MapPinSVG';
import { MyLocationButton, useMyLocation } from '@/app/widgets/maps/myLocation';
import { NEAR } from '@/app/widgets/maps/places';
import { mapPinColor } from '@/app/widgets/tasks/statusStyles';
import { MapView } from '@/platform/maps/MapView';
import type { Coordinate, MapHandle } from '@/platform/maps/types';

const text = textsOf('scenes.reliability.editlocation.editlocationmap');

const PIN = { width: 34, height: 46 };

interface EditLocationMapProps extends Coordinate {
  /** Goes to where the phone is as soon as it opens. */
  moveToCurrentLoc?: boolean;
  showRemoveAssetButton?: boolean;
  /** Gets the middle of the map, unless it was closed without a choice. */
  onModalClosed: (point?: Coordinate, remove?: boolean) => void;
}

/** A window in which a point is chosen by moving the map under a pin. */
export function EditLocationMap({
  latitude,
  longitude,
  moveToCurrentLoc = false,
  showRemoveAssetButton = false,
  onModalClosed,
}: EditLocationMapProps) {
  const map = useRef<MapHandle>(null);
  const myLocation = useMyLocation(map, moveToCurrentLoc);
  /** What lies under the pin, also while the map glides on. */
  const centre = useRef<Coordinate>({ latitude, longitude });
  const follow = (region: Coordinate, byPerson: boolean) => {
    centre.current = { latitude: region.latitude, longitude: region.longitude };
    if (byPerson) myLocation.moved();
  };
  /** Without a map to be seen nobody has chosen the point at which it was to open. */
  const [isThere, setIsThere] = useState(false);
  const close = () => onModalClosed();

  return (
    <RenderModalView onBackPressed={close}>
      <Page wide>
        <FormModalHeader
          label={text('headerlabel')}
          iconLeft={Images.CLOSE}
          isLeftEnabled
          onCancel={close}
          labelRight={text('savelabel')}
          isRightEnabled={isThere}
          onSubmit={() => onModalClosed(centre.current)}
        />
        <View style={globalSS.flex1}>
          <MapView
            ref={map}
            testID="Edit Location Map"
            mapType="hybrid"
            initialRegion={{ latitude, longitude, ...NEAR }}
            minZoomLevel={0}
            maxZoomLevel={20}
            showsUserLocation={myLocation.show}
            // Following the phone, the map would take the pin away from where the person has put it.
            followsUserLocation={!myLocation.wasMoved}
            onRegionChange={follow}
            onRegionChangeComplete={(region, byPerson) => {
              follow(region, byPerson);
              setIsThere(true);
            }}
          />
          <View style={styles.pin}>
            <MapPinSVG {...PIN} color={mapPinColor.default} />
          </View>
          <Text style={[globalSS.fs2point5, styles.banner]}>{text('movemaplabel')}</Text>
          <MapBox style={styles.toggle}>
            <MyLocationButton {...myLocation} />
          </MapBox>
        </View>
        {showRemoveAssetButton ? (
          <BottomContainer removeRadius>
            <Button
              text={text('removeassetlocation')}
              buttonType={ButtonTypes.ERROR}
              showCardStyle={false}
              onPress={() => onModalClosed(centre.current, true)}
            />
          </BottomContainer>
        ) : null}
      </Page>
    </RenderModalView>
  );
}

const styles = StyleSheet.create({
  // Its tip marks the middle.
  pin: {
    position: 'absolute',
    top: '50%',
    left: '50%',
    marginTop: -PIN.height,
    marginLeft: -PIN.width / 2,
    pointerEvents: 'none',
  },
  banner: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    padding: 10,
    textAlign: 'center',
    backgroundColor: 'rgba(255,255,255,0.75)',
  },
  toggle: { top: 60, right: 20 },
});
