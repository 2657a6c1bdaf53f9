/*
 * Lists the columns that have tags to filter by, and opens a list of tags over itself when a
 * column is pressed. It holds no filters of its own: the applied ones come in as props, a choice
 * goes out through a callback, and the values in the rows change when the owner passes its new
 * filters back. The one thing kept here is the column being chosen for, which decides both the
 * query and whether the list of tags is open.
 */
import { useMemo, useState } from 'react';

import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { PageBody } from '@/app/kit/layouts/boxes';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ReadState } from '@/app/kit/lists/ReadState';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { textsOf } from '@/app/strings/translator';
import { FilterFooter } from '@/app/widgets/filters/FilterFooter';
import { FilterSection } from '@/app/widgets/filters/FilterSection';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FileManagerColumnRow } from '@/KorvaneLib/Database/tables/files/FileManagerColumnsTable';
import {
  getFileManagerFilterColumns,
  getFileManagerFilterOptionList,
} from '@/KorvaneLib/Database/tables/files/fileManagerQueries';
import type { AppliedFilter } from './fileFilters';

interface FileManagerFilterScreenProps {
  /** The tag whose files are listed. */
  fileTagID: string | null;
  /**
   * Tied to a column by filterID, which holds the fileManagerColumnID; the headers are not
   * compared.
   */
  selectedFilters: readonly AppliedFilter[];
  resultCount: number;
  /**
   * Taking back a tag also comes through here, with an empty id and name, so the owner must read
   * an empty id as clearing that column.
   */
  onFilterChanged: (change: AppliedFilter) => void;
  onFilterReset: () => void;
  /**
   * Called by the close icon and by the footer's result button alike. Nothing is left to save or
   * undo by then, as each choice has already gone out.
   */
  onModalCancel: () => void;
}

const text = textsOf('scenes.tools.filemanager');

/** One tag can be chosen in each column. A choice acts at once. */
export function FileManagerFilterScreen({
  fileTagID,
  selectedFilters,
  resultCount,
  onFilterChanged,
  onFilterReset,
  onModalCancel,
}: FileManagerFilterScreenProps) {
  const columns = useRead(() => getFileManagerFilterColumns(fileTagID), [fileTagID]);
  const [picked, setPicked] = useState<FileManagerColumnRow | null>(null);
  // Null while no column is picked. The query stays the same object between renders until the tag
  // or the column changes, so a new filter or count passed in does not make a new one.
  const query = useMemo(
    () => picked && getFileManagerFilterOptionList(fileTagID, picked.fileManagerColumnID),
    [fileTagID, picked],
  );
  // An array because the list of tags takes its selection as one. A row shows the first entry,
  // which is undefined when the column has no filter.
  const chosenIn = (column: FileManagerColumnRow) =>
    selectedFilters.filter(({ filterID }) => filterID === column.fileManagerColumnID);
  // An empty list of columns is handled like one not read yet: both go to ReadState instead of a
  // section without rows.
  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: text('allfilters'),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        onCancel: onModalCancel,
      }}
      bottomContainerChildren={
        <FilterFooter
          reset={text('reset')}
          result={text('filecount', { count: resultCount })}
          onReset={onFilterReset}
          onShow={onModalCancel}
        />
      }
    >
      <ScrollViewBase>
        <PageBody>
          {columns.value?.length ? (
            <FilterSection title={text('tags')} subtitle={text('tagsfiltermsg')}>
              {columns.value.map((column) => (
                <DetailSection
                  key={column.fileManagerColumnID}
                  title={column.header ?? ''}
                  value={chosenIn(column)[0]}
                  isRightIcon
                  onPress={() => setPicked(column)}
                />
              ))}
            </FilterSection>
          ) : (
            <ReadState {...columns} />
          )}
        </PageBody>
      </ScrollViewBase>
      {picked ? (
        <SelectionListModal
          title={`${text('choose')} ${picked.header}`}
          entityType={tables.FileTags}
          query={query}
          canDeselectItem
          selectedItems={chosenIn(picked).map(({ id, name }) => ({ id, name }))}
          onClose={() => setPicked(null)}
          onChosen={([tag]) =>
            onFilterChanged({
              filterID: picked.fileManagerColumnID!,
              displayName: picked.header ?? '',
              id: String(tag?.id ?? ''),
              name: tag?.name ?? '',
            })
          }
        />
      ) : null}
    </RenderHeaderPage>
  );
}
