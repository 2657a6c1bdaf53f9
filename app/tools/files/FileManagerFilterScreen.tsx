import { useMemo, useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { useRead } from '@/app/kit/hooks/useRead';
import { CardNarrow, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { MapBase } from '@/app/kit/lists/MapBase';
import { ReadState } from '@/app/kit/lists/ReadState';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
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
  selectedFilters: readonly AppliedFilter[];
  resultCount: number;
  onFilterChanged: (change: AppliedFilter) => void;
  onFilterReset: () => void;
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
  const query = useMemo(
    () => picked && getFileManagerFilterOptionList(fileTagID, picked.fileManagerColumnID),
    [fileTagID, picked],
  );
  const chosenIn = (column: FileManagerColumnRow) =>
    selectedFilters.filter(({ filterID }) => filterID === column.fileManagerColumnID);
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
        <Row spaceBetween>
          <Button text={text('reset')} showCardStyle={false} onPress={onFilterReset} />
          <Button
            text={text('filecount', { count: resultCount })}
            buttonType={ButtonTypes.SECONDARY}
            onPress={onModalCancel}
          />
        </Row>
      }
    >
      <ScrollViewBase>
        <PageBody>
          <Text role="heading" aria-level={2} style={[globalSS.fs3point5, globalSS.fw_bold]}>
            {text('tags')}
          </Text>
          <Text style={[globalSS.color_Gray700, globalSS.mb16]}>{text('tagsfiltermsg')}</Text>
          {columns.value?.length ? (
            <CardNarrow>
              <MapBase
                data={columns.value}
                keyExtractor={({ fileManagerColumnID }) => fileManagerColumnID!}
                renderItem={({ item }) => (
                  <DetailSection
                    title={item.header ?? ''}
                    value={chosenIn(item)[0]}
                    isRightIcon
                    onPress={() => setPicked(item)}
                  />
                )}
                ItemSeparatorComponent={Divider}
              />
            </CardNarrow>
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
