/*
 * Lists parts from a query given by the caller, narrowed by a search text and read in growing
 * portions. The selection belongs to the caller: a tap computes a new list and hands it over, and
 * the ticks follow from the list that comes back. Except for jobs, a part can also be created
 * here, and it then joins the selection the same way as a tapped one.
 */
import { useState } from 'react';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { CreateNewPart } from '@/app/parts/create/CreateNewPart';
import { translator } from '@/app/strings/translator';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { oneContains } from '@/KorvaneLib/Database/containsText';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { sql, type Sql } from '@/platform/database/sql';
import { type OfferedPart, partKey, partTitle } from './selectedParts';

interface PartsListProps {
  /** Gives the rows. */
  query: Sql;
  /**
   * Never changed in place; each tap builds a new array from it.
   */
  selectedList: readonly OfferedPart[];
  entityTypeID: number;
  onModalCancel: () => void;
  /** Gets the selection with the tapped part added, or taken out if it was in it. */
  onAddPartsPressed: (selection: OfferedPart[]) => void;
}

const columns = ['productName', 'number'];
/**
 * Searched for jobs only. The query of a job has to supply these columns, as the search names them
 * in its condition.
 */
const columnsOfRates = [...columns, 'billAsTypeName', 'billingUnitOfMeasureName'];

/** The parts that can be added to a task or a job. Its caller closes it after each tap. */
export function PartsList({
  selectedList,
  entityTypeID,
  onModalCancel,
  onAddPartsPressed,
  ...props
}: PartsListProps) {
  // Keeps the query of the first render, so a caller that builds a new object on each render
  // doesn't start a new read each time. A different query therefore takes effect only when the
  // list is mounted anew.
  const [query] = useState(props.query);
  const [searchText, setSearchText] = useState('');
  // Grows by one portion at the end of the list, but only if the last read filled it. With
  // portions of 50, 50 rows raise the limit to 100, while 37 rows mean that there are no more.
  // Each read starts from the first row again.
  const [limit, setLimit] = useState(LIST_MAX_LIMIT);
  // Both arrays are constants outside the component, so this dependency of the read stays the same
  // object between renders.
  const searched = entityTypeID === EntityTypeID.JOBS ? columnsOfRates : columns;
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () =>
      DatabaseBase.getData2<OfferedPart>(
        'Products',
        sql`SELECT * FROM (${query}) WHERE ${oneContains(searched, searchText)} LIMIT ${limit}`,
      ),
    [query, searched, searchText, limit],
  );
  // A new text goes back to the first portion. Otherwise a limit raised by scrolling would carry
  // over to the next search.
  const search = (text: string) => {
    setSearchText(text);
    setLimit(LIST_MAX_LIMIT);
  };
  const [isCreating, setIsCreating] = useState(false);

  // Compared by key, because each read gives new objects for the same parts.
  const chosen = new Set(selectedList.map(partKey));
  // With A and B selected, tapping A gives B alone, and tapping C gives A, B and C in that order.
  const toggle = (part: OfferedPart) =>
    onAddPartsPressed(
      chosen.has(partKey(part))
        ? selectedList.filter((other) => partKey(other) !== partKey(part))
        : [...selectedList, part],
    );

  return (
    <RenderHeaderPage
      formModalHeaderProps={{
        label: translator('scenes.common.part.addpart'),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        onCancel: onModalCancel,
        labelRight:
          rows && entityTypeID !== EntityTypeID.JOBS ? translator('scenes.common.part.newpart') : undefined,
        isRightEnabled: true,
        // Reached by the button on the right, which has a label only once rows were read and never
        // for jobs.
        onSubmit: () => setIsCreating(true),
      }}
    >
      <SearchBar
        onTextChanged={search}
        placeHolderTxt={translator('scenes.jobs.joblineitems.parts.searchplaceholder')}
      />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        data={rows}
        onEndReached={() => rows?.length === limit && setLimit(limit + LIST_MAX_LIMIT)}
        keyExtractor={partKey}
        renderItem={({ item }) => (
          <ChoiceRow
            name={partTitle(item)}
            lines={[item.number]}
            isChosen={chosen.has(partKey(item))}
            onPress={() => toggle(item)}
          />
        )}
      />
      {isCreating ? (
        <RenderModalView onBackPressed={() => setIsCreating(false)}>
          <CreateNewPart onModalClose={() => setIsCreating(false)} onAddPressed={toggle} />
        </RenderModalView>
      ) : null}
    </RenderHeaderPage>
  );
}
