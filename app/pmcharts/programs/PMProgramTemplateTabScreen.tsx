/*
 * Reads the live programs, reads them again when the Programs table changes, and narrows them in
 * memory by name, make and model. What is left goes to the shared list as plain rows, while the
 * selection itself stays with the caller.
 */
import { useState } from 'react';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { searchRows } from '@/app/kit/lists/searchData';
import { MasterList, type MasterSelection } from '@/app/pmcharts/screen/MasterList';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';

/** The programs, which people know as templates. */
export function PMProgramTemplateTabScreen(selection: MasterSelection) {
  const [searchText, setSearchText] = useState('');
  const reading = useRead(() => tables.Programs.getLivePrograms(), [useChanges('Programs')]);
  // Places are counted after the search, so typing more brings up programs beyond the limit. The
  // new program passes at any place, since MasterList can only put it first if it is among the
  // rows.
  const rows = searchRows(reading.value ?? [], searchText, ({ name, make, model }) => [name, make, model])
    .filter(({ programID }, place) => place < LIST_MAX_LIMIT || programID === selection.newID)
    .map(({ programID, name, make, model }) => ({ id: programID, title: name ?? '', lines: [make, model] }));
  return (
    <>
      <SearchBar onTextChanged={setSearchText} />
      <MasterList {...selection} rows={rows} reading={reading} searchText={searchText} />
    </>
  );
}
