/*
 * Lets the person narrow and sort the request list, writing each choice straight to the store. The
 * sections read the current filter from `purchaseOrderReqReducer` and dispatch when a choice is
 * made, so there is no draft and no step to apply it. Status and order are radio rows in place,
 * while the time frame and the association are chosen in a window. The same state is turned into
 * chips by `requestFilterLabels`, which takes a falsy ID or 'allTime' to mean that a filter isn't
 * set.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { POEntityRequestStatus } from '@/app/constants/purchaseOrderRequests';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { MapBase } from '@/app/kit/lists/MapBase';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import {
  type FilterChoice,
  type PurchaseOrderRequestFilter,
  resetStatusSettingAction,
  setAssociationSettingAction,
  setDateRequestedSettingAction,
  setSortSettingAction,
  setStatusSettingAction,
} from '@/app/store/purchaseOrderReqReducer';
import { type TextKey, textsOf, translateIfKey, translator } from '@/app/strings/translator';
import { CustomTimeFrameComponent } from '@/app/widgets/filters/CustomTimeFrameComponent';
import type { FilterLabel } from '@/app/widgets/filters/FilterTemplate';
import { TimeFrameSelectionModal } from '@/app/widgets/filters/TimeFrameSelectionModal';
import { AssociationList } from './AssociationList';

/**
 * The choices below need whole keys, not keys relative to `text`, because `nameOf` translates them
 * without knowing their group. It has to stay a literal constant for the composed keys to be
 * checked against `TextKey`.
 */
const TEXTS = 'scenes.tools.purchaseorderrequests';
const text = textsOf(`${TEXTS}.filter`);

/**
 * Holds the key and not its translation, so the lists can be built once when the module loads and
 * are translated when they are drawn. The comma in `<ID,>` keeps the TSX parser from reading a
 * tag.
 */
const choice = <ID,>(seededID: ID, displayValue: TextKey): FilterChoice<ID> => ({ seededID, displayValue });

/**
 * There is no entry for "any status": pressing the chosen one again clears the filter.
 */
const STATUSES = [
  choice(POEntityRequestStatus.NEW, `${TEXTS}.filter.new`),
  choice(POEntityRequestStatus.APPROVED, `${TEXTS}.filter.approved`),
  choice(POEntityRequestStatus.REJECTED, `${TEXTS}.filter.rejected`),
];
/**
 * The IDs are names of date fields on a request. One order stays chosen, since pressing it again
 * only dispatches the same choice.
 */
const ORDERS = [
  choice('createdOn', `${TEXTS}.filter.datereq`),
  choice('updatedOn', `${TEXTS}.filter.datestatuschanged`),
];
/**
 * The 0 stands for no restriction. It is falsy and so makes no chip: with no status, 'allTime' and
 * 0 the filter count is 0, and choosing tasks here makes it 1.
 */
const ASSOCIATIONS = [
  choice(0, `${TEXTS}.all`),
  choice(EntityTypeID.JOBS, `${TEXTS}.job`),
  choice(EntityTypeID.TASKS, `${TEXTS}.workorder`),
  choice(EntityTypeID.EMPLOYEES, `${TEXTS}.employee`),
  choice(EntityTypeID.REGIONS, `${TEXTS}.stock`),
];

/**
 * A time frame brings a `displayValue` from its selection window, so this can't count on one of
 * the keys above.
 */
const nameOf = ({ displayValue }: FilterChoice<unknown>) => translateIfKey(displayValue);

/** A chip for each filter that is set. The order is none. */
export const requestFilterLabels = ({
  status,
  requestedDate,
  association,
}: PurchaseOrderRequestFilter): FilterLabel[] => [
  ...(status.seededID ? [{ id: status.seededID, value: `${text('statustitle')}: ${nameOf(status)}` }] : []),
  ...(requestedDate.seededID === 'allTime'
    ? []
    : [{ id: requestedDate.seededID, value: nameOf(requestedDate) }]),
  ...(association.seededID ? [{ id: association.seededID, value: nameOf(association) }] : []),
];

/**
 * `ID` ties the three members together, so a list of orders can't be given a status. `chosen` may
 * be a different object from the matching choice, because they are compared by `seededID`.
 */
interface ChoicesProps<ID> {
  choices: readonly FilterChoice<ID>[];
  chosen: FilterChoice<ID>;
  onPress: (choice: FilterChoice<ID>) => void;
}

/**
 * Keeps no selection of its own: the check mark follows `chosen`. A press is reported even for the
 * row that is already chosen, which leaves it to the caller whether that clears the choice. Rows
 * are keyed by their text key, so two choices in a list must not share one.
 */
const Choices = <ID,>({ choices, chosen, onPress }: ChoicesProps<ID>) => (
  <MapBase
    data={choices}
    keyExtractor={({ displayValue }) => displayValue}
    renderItem={({ item }) => (
      <Pressable
        {...testProps(nameOf(item))}
        role="radio"
        aria-checked={item.seededID === chosen.seededID}
        onPress={() => onPress(item)}
      >
        <Row spaceBetween style={globalSS.as_stretch}>
          <Text style={globalSS.fs3}>{nameOf(item)}</Text>
          {item.seededID === chosen.seededID ? (
            <Icon name={Images.CHECK} color={globalStyles.colorSuccess} />
          ) : null}
        </Row>
      </Pressable>
    )}
    ItemSeparatorComponent={Divider}
  />
);

/** The body of the request list's filter screen. The choices last for as long as the app runs. */
export function PurchaseOrderRequestFilters() {
  const dispatch = useAppDispatch();
  // `PurchaseRequestsScreen` reads its list with this same object, so a dispatch that changes it
  // also leads to a new read.
  const { status, requestedDate, sortBy, association } = useAppSelector(
    (state) => state.purchaseOrderReqReducer,
  );
  // One value serves both windows, so they can't be open at the same time.
  const [open, setOpen] = useState<'timeFrame' | 'association' | null>(null);
  const close = () => setOpen(null);

  // The custom fields appear only while the time frame is 'custom'. An entry from the selection
  // window has its name in `value`, which is copied to `displayValue` because the row and the
  // chips take their text from there.
  return (
    <>
      <SectionCard title={text('statustitle')}>
        <Choices
          choices={STATUSES}
          chosen={status}
          onPress={(next) =>
            dispatch(
              next.seededID === status.seededID ? resetStatusSettingAction() : setStatusSettingAction(next),
            )
          }
        />
      </SectionCard>
      <SectionCard title={text('datereqtitle')}>
        <DetailSection
          title={translator('scenes.jobs.filters.timeframe')}
          value={{ name: nameOf(requestedDate) }}
          isRightIcon
          onPress={() => setOpen('timeFrame')}
        />
        {requestedDate.seededID === 'custom' ? (
          <>
            <Divider />
            <CustomTimeFrameComponent
              timeFrame={requestedDate}
              setTimeFrameFilter={(next) => dispatch(setDateRequestedSettingAction(next))}
            />
          </>
        ) : null}
      </SectionCard>
      <SectionCard title={text('sortbytitle')}>
        <Choices choices={ORDERS} chosen={sortBy} onPress={(next) => dispatch(setSortSettingAction(next))} />
      </SectionCard>
      <SectionCard title={text('othertitle')}>
        <DetailSection
          title={text('association')}
          value={{ name: nameOf(association) }}
          isRightIcon
          onPress={() => setOpen('association')}
        />
      </SectionCard>
      {open === 'timeFrame' ? (
        <TimeFrameSelectionModal
          selectedItem={requestedDate}
          onSelectedItem={(next) =>
            dispatch(setDateRequestedSettingAction({ ...next, displayValue: next.value }))
          }
          onClose={close}
        />
      ) : null}
      {open === 'association' ? (
        <AssociationList
          choices={ASSOCIATIONS}
          selectedID={association.seededID}
          icon={Images.ARROW_LEFT}
          onSelectedItem={(next) => dispatch(setAssociationSettingAction(next))}
          onClose={close}
        />
      ) : null}
    </>
  );
}
