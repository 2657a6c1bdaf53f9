/*
 * Puts three kinds of long list on one page: work orders to tick, sections with sticky headers,
 * and an inverted list that grows as it is read. All rows are generated from plain numbers, so any
 * length can be had without a database. Each list keeps its own state and shares just the number
 * helper and the styles. The shelves and replies also hold a ref to their list, through which a
 * button jumps to a distant row.
 */
import { useMemo, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { FrequencyIDs } from '@/app/constants/seededIDs';
import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase, type FlatListHandle } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { marked } from '@/app/kit/lists/marked';
import { SectionListBase, type SectionListHandle } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { type ListedWorkOrder, WorkOrdersListCell } from '@/app/maintenance/WorkOrdersListCell';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';

/**
 * Counts from zero, so numbers(3) gives 0, 1, 2 and numbers(0) an empty array.
 */
const numbers = (length: number) => Array.from({ length }, (_, index) => index);

/**
 * Row 7 has 7 % 4 = 3 of its 4 tasks done; the remainder stays below 4, so no row is complete.
 * timeRemaining and dris are JSON text, not arrays. Because of the cast, the compiler doesn't
 * report a field of ListedWorkOrder that is absent here.
 */
const workOrder = (number: number) =>
  ({
    workOrderID: String(number),
    displayID: number,
    name: `Service ${number}`,
    nextDue: '2030-03-05T08:00:00Z',
    totalTasks: 4,
    completedTasks: number % 4,
    completed: null,
    timeRemaining: '[{"time":1.5,"isCompleted":0}]',
    woAssetData: null,
    dris: '[{"id":"7","name":"Ana Núñez"}]',
  }) as ListedWorkOrder;

/** The bench scrolls this one. */
function WorkOrders() {
  // Also the key of the list, so another size mounts a new list instead of updating the old one.
  // The ticks live outside it and survive: row 5 ticked among 20 is still ticked among 1000.
  const [count, setCount] = useState(20);
  // Memoized so that ticking a row, which renders this component again, keeps the same array and
  // row objects instead of building up to 1000 new ones.
  const data = useMemo(() => numbers(count).map(workOrder), [count]);
  // Replace this set, don't alter it in place: React skips the render when it is handed the same
  // object.
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  return (
    <Example state="So many work orders to tick">
      <Row spaceBetween style={globalSS.mb6}>
        {[20, 100, 1000].map((rows) => (
          <Button key={rows} text={String(rows)} onPress={() => setCount(rows)} />
        ))}
      </Row>
      <View style={styles.screen}>
        <FlatListBase
          key={count}
          {...testProps('Work orders')}
          data={data}
          keyExtractor={({ workOrderID }) => workOrderID}
          renderItem={({ item }) => (
            <WorkOrdersListCell
              item={item}
              frequencyID={FrequencyIDs.FrequencyDays}
              showCheckBox
              isItemSelected={ticked.has(item.workOrderID)}
              onPress={({ workOrderID }) =>
                setTicked(marked(ticked, [workOrderID], !ticked.has(workOrderID)))
              }
            />
          )}
          ItemSeparatorComponent={Divider}
        />
      </View>
    </Example>
  );
}

/**
 * 20 bays of 15 shelves make 300 rows. The text of a shelf is its key as well, and having the bay
 * in it, as in "Shelf 17.3", keeps it unique across sections.
 */
const sections = numbers(20).map((bay) => ({
  key: `Bay ${bay}`,
  data: numbers(15).map((shelf) => `Shelf ${bay}.${shelf}`),
}));

function Shelves() {
  // The jump passes section 17 and item 3, counted from zero like the bays and shelves. Both must
  // stay in range if the sections are made smaller.
  const list = useRef<SectionListHandle>(null);
  return (
    <Example state="Sections whose headers stick">
      <View style={styles.box}>
        <SectionListBase
          ref={list}
          {...testProps('Shelves')}
          sections={sections}
          stickySectionHeadersEnabled
          keyExtractor={(name) => name}
          renderSectionHeader={({ section }) => <Text style={styles.header}>{section.key}</Text>}
          renderItem={({ item }) => <SimpleSelectorCell text={item} />}
          ItemSeparatorComponent={Divider}
        />
      </View>
      <Button
        text="To shelf 17.3"
        onPress={() => list.current?.scrollToLocation({ sectionIndex: 17, itemIndex: 3, viewPosition: 0.5 })}
      />
    </Example>
  );
}

const PAGE = 150;

function Replies() {
  const list = useRef<FlatListHandle>(null);
  // One page holds indexes 0 to 149, two hold 0 to 299, and the jump to the oldest reply works out
  // the last index from this count. As the list is inverted, its end is at the top, so reading
  // upwards adds pages, without a last one. Two calls from the same render add one page, since
  // both set the same number.
  const [pages, setPages] = useState(1);
  return (
    <Example state="Upside down, read page by page">
      <View style={styles.box}>
        <FlatListBase
          ref={list}
          {...testProps('Replies')}
          inverted
          data={numbers(pages * PAGE)}
          keyExtractor={String}
          renderItem={({ item }) => (
            <Text style={styles.reply}>{`Reply ${item}${'\n…'.repeat(item % 3)}`}</Text>
          )}
          onEndReached={() => setPages(pages + 1)}
          ListFooterComponent={<ListActivityIndicator />}
        />
      </View>
      <Button
        text="To the oldest reply"
        onPress={() => list.current?.scrollToIndex({ index: pages * PAGE - 1, viewPosition: 0.5 })}
      />
    </Example>
  );
}

export const LongLists = () => (
  <>
    <WorkOrders />
    <Shelves />
    <Replies />
  </>
);

/**
 * The lists get a fixed height so that they scroll inside the page. The header needs its
 * background, or rows passing beneath a stuck header would show through.
 */
const styles = StyleSheet.create({
  screen: { height: 600 },
  box: { height: 300, marginBottom: 8 },
  header: { ...globalSS.fs3, ...globalSS.fw_bold, ...globalSS.bg_colorGray200, padding: 8 },
  reply: { ...globalSS.fs3, ...globalSS.bg_color_white, padding: 12, marginVertical: 2 },
});
