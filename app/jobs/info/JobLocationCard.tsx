/*
 * Draws a pressable card with a small, still map of a job's place above its title and address. The
 * two coordinates steer both halves: with both set, the map is drawn and a press shows that point,
 * while without them a text fills the map's room and a press asks for directions to the address
 * text. `addressText` turns a location row into such a text.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { addressLine, FAR } from '@/app/widgets/maps/places';
import type { JobLocationView } from '@/KorvaneLib/Database/tables/jobs/JobLocationsTable';
import { openDirections, showPlace } from '@/platform/links/showPlace';
import { MapView } from '@/platform/maps/MapView';

interface JobLocationCardProps {
  /** 0 stands for none. */
  latitude: number;
  longitude: number;
  title: string | null;
  /** The address. */
  descp: string;
}

/**
 * The row's `abbreviation` has to be handed over as `stateAbbreviation`, the name `addressLine`
 * takes, so the fields are picked and renamed here.
 */
export const addressText = ({ street, city, abbreviation, postalCode }: JobLocationView): string =>
  addressLine({ street, city, stateAbbreviation: abbreviation, postalCode });

/** Where a job takes place. A press shows the way there. */
export function JobLocationCard({ latitude, longitude, title, descp }: JobLocationCardProps) {
  // The lesser of page width and window height keeps the card from outgrowing a window that is
  // wide but low. With a page of 700 and a height of 400, `side` is 400, the card 320 wide and the
  // map 200 high.
  const side = Math.min(usePageWidth(), useWindowDimensions().height);
  // Both coordinates must be other than 0. One alone, such as latitude 51.5 with longitude 0,
  // gives null and the card falls back on the address.
  const place = latitude && longitude ? { latitude, longitude } : null;
  const [open] = useAction(
    'JobLocationCard.open',
    () => (place ? showPlace(place) : openDirections(descp)),
    () =>
      showAutoDismissAlert(
        translator('utils.alerts.title.invalidlink'),
        translator('utils.alerts.messages.invalidlinkMsg'),
      ),
  );
  // With neither place nor address there is nothing to open, so the press is disabled. The map
  // takes no touches, which leaves them to the card around it. Its key holds the coordinates
  // because `initialRegion` counts only when a map is mounted, so a new place needs a new map.
  return (
    <Pressable
      accessibilityLabel={[title, descp].filter(Boolean).join(', ')}
      disabled={!place && !descp}
      onPress={() => open()}
      style={[styles.card, { width: side * 0.8 }]}
    >
      <View aria-hidden pointerEvents="none" style={[styles.map, { height: side / 2 }]}>
        {place ? (
          <MapView
            key={`${latitude},${longitude}`}
            initialRegion={{ ...place, ...FAR }}
            markers={[{ ...place, identifier: 'marker', view: <Pin /> }]}
            minZoomLevel={12}
            zoomEnabled={false}
            scrollEnabled={false}
            toolbarEnabled={false}
            showsUserLocation={false}
          />
        ) : (
          <Text style={[globalSS.fs3, globalSS.color_Gray700, globalSS.text_center]}>
            {translator('scenes.jobs.jobinfo.nogps')}
          </Text>
        )}
      </View>
      <View style={globalSS.p16}>
        {title ? <Text style={[globalSS.fs3, globalSS.fw_bold]}>{title}</Text> : null}
        {descp ? <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{descp}</Text> : null}
      </View>
    </Pressable>
  );
}

const Pin = () => (
  <Icon name="map-marker" size={36} color={globalStyles.colorError} accessibilityLabel="marker" />
);

/**
 * The map would cover the rounded top corners if `overflow` did not clip it.
 */
const styles = StyleSheet.create({
  card: { ...globalSS.cardWithHeader, justifyContent: 'flex-start' },
  map: { ...globalSS.b_top_radius8, ...globalSS.bg_lt_gray, justifyContent: 'center', overflow: 'hidden' },
});
