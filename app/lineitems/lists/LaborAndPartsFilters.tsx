/*
 * Shows the filter window for one side of a job's work and writes each choice straight to the
 * store. The entry for the side in `sides` supplies the title, the actions and the key of the
 * result count, so the same window serves either list. Time frame, assets and assignees open their
 * own pickers on top, whose results are dispatched and come back through useSideFilter.
 */
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { PageBody } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { SwitchRow } from '@/app/kit/rows/SwitchRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { setLITimeFrameFilter } from '@/app/store/laborAndPartsFilterActions';
import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { textsOf } from '@/app/strings/translator';
import { CustomTimeFrameComponent } from '@/app/widgets/filters/CustomTimeFrameComponent';
import { FilterFooter } from '@/app/widgets/filters/FilterFooter';
import { TimeFrameSelectionModal } from '@/app/widgets/filters/TimeFrameSelectionModal';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { type Side, sides, useSideFilter } from './sides';

const text = textsOf('scenes.jobs.filters');

/**
 * A count of 0 is turned into an empty name, so the row does not show "0" as if it were a choice;
 * 3 shows as "3".
 */
const FilterRow = ({
  title,
  value,
  onPress,
}: {
  title: string;
  value: string | number;
  onPress: () => void;
}) => (
  <DetailSection
    title={title}
    value={{ name: String(value || '') }}
    placeholderValue={text('select')}
    isRightIcon
    onPress={onPress}
  />
);

/**
 * The stored value is the displayed text itself: it is compared with the translated word for
 * "custom" to decide whether the fields for own dates appear. The two texts have to stay identical
 * for that.
 */
function TimeFrameCard({ timeFrame }: { timeFrame: TimeFrame }) {
  const dispatch = useAppDispatch();
  const [isPicking, setIsPicking] = useState(false);
  // Used by the picker and by the custom dates alike. It takes no side, as the card is rendered
  // just for a filter that has a time frame.
  const choose = (chosen: TimeFrame) => dispatch(setLITimeFrameFilter(chosen));
  return (
    <SectionCard title={text('timeframe')}>
      <FilterRow title={text('timeframe')} value={timeFrame.value} onPress={() => setIsPicking(true)} />
      {timeFrame.value === text('custom') ? (
        <>
          <Divider />
          <CustomTimeFrameComponent timeFrame={timeFrame} setTimeFrameFilter={choose} />
        </>
      ) : null}
      {isPicking ? (
        <TimeFrameSelectionModal
          selectedItem={timeFrame}
          onSelectedItem={choose}
          onClose={() => setIsPicking(false)}
        />
      ) : null}
    </SectionCard>
  );
}

/** The filters of one of a job's lists, in a window. Each change applies at once. */
export function LaborAndPartsFilters({ side, onClose }: { side: Side; onClose: () => void }) {
  // `reset` and the setters are action creators: calling one does nothing until its result is
  // dispatched.
  const { title, setAssets, setAssignees, setHideCompleted, reset } = sides[side];
  const dispatch = useAppDispatch();
  const filter = useSideFilter(side);
  // The count is read from the store and not worked out here, so it changes when the list's side
  // reports a new result.
  const count = useAppSelector((state) => state.laborAndPartsFilterReducer[sides[side].count]);
  // Names the open picker and is also the key into the filter: 'assets' selects filter.assets, the
  // Asset table and setAssets, and anything else the employees with setAssignees. The picker gets
  // copies of the selected items, so it cannot alter the store's objects, and what it returns is
  // cut down to id and name before it is dispatched. Null closes it.
  const [picking, setPicking] = useState<'assets' | 'assignees' | null>(null);
  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: text(title),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        onCancel: onClose,
      }}
      bottomContainerChildren={
        <FilterFooter
          reset={text('resetfilters')}
          result={text('showwocount', { count })}
          resultID="Show Line Items"
          onReset={() => dispatch(reset())}
          onShow={onClose}
        />
      }
    >
      <ScrollViewBase style={globalSS.flex1}>
        <PageBody>
          {filter.timeFrame ? <TimeFrameCard timeFrame={filter.timeFrame} /> : null}
          <SectionCard title={text('additional')}>
            <FilterRow
              title={text('assets')}
              value={filter.assets.length}
              onPress={() => setPicking('assets')}
            />
            <Divider />
            <FilterRow
              title={text('assignees')}
              value={filter.assignees.length}
              onPress={() => setPicking('assignees')}
            />
            <Divider />
            <SwitchRow
              label={text('hidecompleteditems')}
              value={filter.hideCompleted}
              onValueChange={(hides) => dispatch(setHideCompleted(hides))}
            />
          </SectionCard>
        </PageBody>
      </ScrollViewBase>
      {picking ? (
        <SelectionListModal
          title={text('choose')}
          entityType={picking === 'assets' ? tables.Asset : tables.Employee}
          offersGone
          isMultiSelect
          selectedItems={filter[picking].map((item) => ({ ...item }))}
          onChosen={(items) =>
            dispatch(
              (picking === 'assets' ? setAssets : setAssignees)(items.map(({ id, name }) => ({ id, name }))),
            )
          }
          onClose={() => setPicking(null)}
        />
      ) : null}
    </RenderHeaderPage>
  );
}
