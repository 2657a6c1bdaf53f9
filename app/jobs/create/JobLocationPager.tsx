/*
 * Shows a titled section that pages sideways through the chosen locations, one card to a page with
 * the location's name and subtitle. The caller sets the width of a page, and the same number goes
 * to the pager and to the box around each card, so that both agree on where a page ends. Nothing
 * is kept or changed here: the pages follow the entries that are passed in.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Card } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { PickerEntry } from '@/app/widgets/pickers/SelectionListItem';

interface JobLocationPagerProps {
  locations: readonly PickerEntry[];
  /** Of one page. */
  width: number;
}

/** The chosen locations of a job, one at a time. */
export function JobLocationPager({ locations, width }: JobLocationPagerProps) {
  // The same text heads the section and goes into the test props, so those change with the
  // translation.
  const title = translator('scenes.tools.dispatch.locations');
  return (
    <View {...testProps(`${title} Scroll View`)} style={globalSS.mt16}>
      <SectionHeader sectionHeaderTitle={title} />
      <HorizontalPager
        dataList={locations}
        width={width}
        keyExtractor={({ id }) => id}
        renderItem={({ item: { name, subtitleText } }) => (
          <View style={[styles.page, { width }]}>
            <Card style={globalSS.flex_grow1}>
              <Text {...testProps(name)} style={globalSS.fs3}>
                {name}
              </Text>
              <Text {...testProps(subtitleText)} style={[globalSS.fs2point5, globalSS.color_Gray700]}>
                {subtitleText}
              </Text>
            </Card>
          </View>
        )}
      />
    </View>
  );
}

// Room for the card's shadow.
const styles = StyleSheet.create({ page: { padding: 2, paddingBottom: 4 } });
