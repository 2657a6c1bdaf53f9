/*
 * Lists a job's part rows in one of three modes: picking for the parent when `picked` is given,
 * marking parts for check-out, or plain browsing, where a tap opens the details. Rows come from
 * readParts, and the search then narrows them in memory. The check-out selection is held here as
 * marked rows, matched afresh against the latest read, and a snapshot of it goes to the check-out
 * window. Entering and leaving check-out mode both go through setCheckOutMode, so that the
 * selection, the window and the floating menu change together.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { JobsRoute } from '@/app/constants/routes';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { BarredBody } from '@/app/kit/layouts/BarredBody';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Row } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { JobPartCheckoutModel } from '@/app/parts/checkout/JobPartCheckoutModel';
import { textsOf, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { partOf } from '@/app/widgets/lineitems/records';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import { LINE_ITEM_TABLES } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import type { TabProps } from './JobLineItems';
import { ListHead } from './ListHead';
import { canCheckOut, idOfRow, searchParts } from './listRules';
import { NoLineItems } from './NoLineItems';
import { PartsCard } from './PartsCard';
import { readParts } from './readParts';
import { useResultCount, useSideFilter } from './sides';

const text = textsOf('scenes.tools.inventory');

interface CheckOutBarProps {
  /** How many are picked; null outside check-out mode. */
  count: number | null;
  onStart: () => void;
  onCancel: () => void;
  onCheckOut: () => void;
}

/**
 * Null and 0 mean different things here: null draws the button that starts check-out mode, while 0
 * draws the cancel and check-out pair with check-out disabled until something is picked.
 */
const CheckOutBar = ({ count, onStart, onCancel, onCheckOut }: CheckOutBarProps) => (
  <BottomContainer>
    {count === null ? (
      <Button text={text('checkoutparts')} buttonType={ButtonTypes.SECONDARY} onPress={onStart} />
    ) : (
      <Row spaceBetween>
        <Pressable onPress={onCancel} style={globalSS.mr16}>
          <Text style={globalSS.fs3}>{`${translator('global.selected')}: ${count}`}</Text>
          <Text style={[globalSS.fs2point5, globalSS.color_action, globalSS.uppercase]}>
            {translator('global.cancel')}
          </Text>
        </Pressable>
        <Button
          text={text('checkout')}
          buttonType={ButtonTypes.SECONDARY}
          disabled={count === 0}
          onPress={count > 0 ? onCheckOut : undefined}
        />
      </Row>
    )}
  </BottomContainer>
);

interface PartsProps extends TabProps {
  /**
   * Called with true when check-out mode starts and with false when it ends, whether by cancel, by
   * back or by a finished check-out.
   */
  hideFloatingMenu: (isHidden: boolean) => void;
}

/** A job's parts, materials and purchases, and the way to take parts out of stock for it. */
export function Parts({ job, picked, onPick, hideFloatingMenu }: PartsProps) {
  const navigation = useStackNavigation();
  const filter = useShownValue(useSideFilter('parts'));
  // The result of useChanges is one of the dependencies, so a change it reports leads to a new
  // read even when job and filter stay the same. As long as rows is undefined, the empty list
  // shows the activity indicator and not NoLineItems, which would speak too early.
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () => readParts(job.jobID!, filter),
    [job.jobID, filter, useChanges('Assignments', ...LINE_ITEM_TABLES)],
  );
  // Counts the rows as they were read, before the search narrows them, so typing doesn't alter the
  // number given to the filter window.
  useResultCount('parts', rows);
  const [searchText, setSearchText] = useState('');
  // Memoised because marking a card redraws this component, and the rows needn't be searched again
  // for that.
  const shown = useMemo(() => searchParts(rows ?? [], searchText), [rows, searchText]);

  // Null outside check-out mode. A row that a filter hides stays picked; one that is listed counts as it is now.
  const [marked, setMarked] = useState<readonly LineItemListRow[] | null>(null);
  // Undefined outside check-out mode, since the optional chain stops at null. If a part was marked
  // with 1 of 3 taken and a later read says 3 of 3, canCheckOut drops it and the count falls by
  // one without a tap.
  const toCheckOut = marked
    ?.map((row) => rows?.find((other) => other.assignmentID === row.assignmentID) ?? row)
    .filter(canCheckOut);
  // A snapshot from the moment check-out was pressed: later reads change toCheckOut but not the
  // rows already given to the window. Null means that the window is closed.
  const [checkingOut, setCheckingOut] = useState<LineItemListRow[] | null>(null);
  // Both directions clear checkingOut, so ending the mode also closes the window, and starting it
  // begins with an empty selection.
  const setCheckOutMode = (isOn: boolean) => {
    setMarked(isOn ? [] : null);
    setCheckingOut(null);
    hideFloatingMenu(isOn);
  };
  useBackAction(marked ? () => setCheckOutMode(false) : null);

  // The order of the checks matters: `picked` wins over check-out mode, and while it is given the
  // check-out bar isn't drawn.
  const renderRow = ({ item }: { item: LineItemListRow }) => {
    const id = item.assignmentID!;
    if (picked) {
      // A row that is already on a service ticket can't be picked for one again.
      const isPickable = !item.serviceTicketID;
      return (
        <PartsCard
          lineItem={item}
          isPickable={isPickable}
          isItemSelected={picked.includes(id)}
          onPress={isPickable ? () => onPick(id) : undefined}
        />
      );
    }
    if (toCheckOut) {
      // Taking the row out answers two questions at once: whether it was marked, and what stays if
      // it is unmarked. With three marked, tapping one of them gives others a length of 2, and 2 <
      // 3 means marked, so those two are stored. For an unmarked row others has all three, and the
      // item is added to them.
      const others = toCheckOut.filter((row) => row.assignmentID !== id);
      const isMarked = others.length < toCheckOut.length;
      const isPickable = canCheckOut(item);
      return (
        <PartsCard
          lineItem={item}
          isPickable={isPickable}
          isItemSelected={isMarked}
          onPress={isPickable ? () => setMarked(isMarked ? others : [...others, item]) : undefined}
        />
      );
    }
    // The part is unpacked from the row's own text, so the details get the taken total that
    // readParts has written into it.
    const open = () =>
      navigation.navigate(JobsRoute.ASSIGNMENT_DETAILS, {
        lineItem: item,
        selectedJob: job,
        part: partOf(item),
      });
    return <PartsCard lineItem={item} isPickable={false} isItemSelected={false} onPress={open} />;
  };

  return (
    <View style={[globalSS.flex1, globalSS.bg_color_secondary]}>
      <BarredBody
        bar={
          picked ? null : (
            <CheckOutBar
              count={toCheckOut?.length ?? null}
              onStart={() => setCheckOutMode(true)}
              onCancel={() => setCheckOutMode(false)}
              onCheckOut={() => setCheckingOut(toCheckOut ?? null)}
            />
          )
        }
      >
        <ListHead side="parts" onSearch={setSearchText} />
        {error ? (
          // Keeps the bar at the bottom, below the floating button.
          <View style={globalSS.flex1}>
            <ReadFailure again={again} />
          </View>
        ) : (
          <FlatListBase
            testID="PartsList"
            data={shown}
            keyExtractor={idOfRow}
            renderItem={renderRow}
            ListEmptyComponent={
              rows ? <NoLineItems jobID={job.jobID!} side="parts" /> : ListActivityIndicator
            }
            contentContainerStyle={styles.list}
          />
        )}
      </BarredBody>
      {checkingOut ? (
        <RenderModalView onBackPressed={() => setCheckingOut(null)}>
          <JobPartCheckoutModel
            job={job}
            selectedProduct={checkingOut}
            cancelCheckoutEvent={() => setCheckingOut(null)}
            checkoutCompleteEvent={() => setCheckOutMode(false)}
          />
        </RenderModalView>
      ) : null}
    </View>
  );
}

// The last card can be scrolled clear of the floating button.
const styles = StyleSheet.create({ list: { paddingBottom: 80 } });
