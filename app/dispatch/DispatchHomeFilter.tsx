/*
 * Draws the dispatch board's filter window on top of the filter kept in the store. There is a row
 * for each filter group, which opens a selection list, and a switch that hides completed jobs.
 * Choices are dispatched straight to the store and read back from it, so there is no draft to
 * confirm or throw away. The close icon and the footer's show button therefore both just call
 * onSubmit.
 */
import { Fragment, useState } from 'react';
import { StyleSheet } from 'react-native';

import { Images } from '@/app/constants/images';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { SwitchRow } from '@/app/kit/rows/SwitchRow';
import { resetDispatchJobFilters, setHideComplete } from '@/app/store/dispatchJobFilter';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { FilterFooter } from '@/app/widgets/filters/FilterFooter';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { filterGroups, filterText } from './filterGroups';

/** The board's filters, in a window of their own for as long as they are drawn. Each change holds at once. */
export function DispatchHomeFilter({ onSubmit }: { onSubmit: () => void }) {
  const dispatch = useAppDispatch();
  // The whole filter is read, including jobsCount, so the footer's number follows the board while
  // the window is open.
  const filter = useAppSelector((state) => state.dispatchJobFilter);
  // The group whose list is open, or null for none. A group carries all that the list needs: its
  // name, its table, the key of its entries in the filter, and the action that replaces them.
  const [picking, setPicking] = useState<(typeof filterGroups)[number] | null>(null);

  // A group's row shows how many entries are chosen: three give "3", while none gives an empty
  // text instead of "0", leaving room for the placeholder. The selection list is mounted only
  // while a group is picked. Entries are cut down to id and name in both directions, so whole
  // table rows do not end up in the store.
  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: translator('global.filters'),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        onCancel: onSubmit,
      }}
      bottomContainerChildren={
        <FilterFooter
          reset={translator('scenes.tools.purchaseorderrequests.filter.resetfilters')}
          result={filterText('showjobscount', { count: filter.jobsCount })}
          resultID="Show Jobs"
          onReset={() => dispatch(resetDispatchJobFilters())}
          onShow={onSubmit}
        />
      }
    >
      <ScrollViewBase>
        <CardNarrow style={styles.card}>
          {filterGroups.map((group) => (
            <Fragment key={group.name}>
              <DetailSection
                title={filterText(group.name)}
                value={{ name: String(filter[group.list].length || '') }}
                placeholderValue={translator('scenes.common.addtask.select')}
                isRightIcon
                onPress={() => setPicking(group)}
              />
              <Divider />
            </Fragment>
          ))}
          <SwitchRow
            label={filterText('hidecomplete')}
            value={filter.hideComplete}
            onValueChange={(hides) => dispatch(setHideComplete(hides))}
          />
        </CardNarrow>
      </ScrollViewBase>
      {picking ? (
        <SelectionListModal
          title={`${translator('global.select')} ${filterText(picking.name)}`}
          entityType={tables[picking.table]}
          offersGone
          isMultiSelect
          selectedItems={filter[picking.list].map(({ id, name }) => ({ id, name }))}
          onChosen={(entries) => dispatch(picking.set(entries.map(({ id, name }) => ({ id, name }))))}
          onClose={() => setPicking(null)}
        />
      ) : null}
    </RenderHeaderPage>
  );
}

const styles = StyleSheet.create({ card: { margin: 16 } });
