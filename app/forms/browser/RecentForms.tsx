/*
 * Lists recent drafts or recent submitted forms, and either opens the one that is tapped or hands
 * it to `onPick`. The search text is part of the read: each change of it queries the table again
 * and filters the result by name, instead of filtering the rows on the screen. An opened form is
 * drawn over the list by `FormWindow`, which decides from the row whether to show it or let it be
 * filled in.
 */
import { useState } from 'react';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import type { FormContext } from '@/app/forms/engine/initializeFormData';
import { FormWindow } from '@/app/forms/FormWindow';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { RefreshControl } from '@/app/kit/lists/RefreshControl';
import { nameAlone, searchRows } from '@/app/kit/lists/searchData';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { RecentCell } from '@/app/widgets/cells/RecentCell';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';

export interface RecentFormsProps extends Pick<FormContext, 'asset'> {
  isSubmitted: boolean;
  /** Only those that the user has begun. */
  onlyOwn?: boolean;
  /** With it, only forms that belong to nothing are listed, and a tap opens none. */
  onPick?: (form: FormSubmissionView) => void;
}

/** The first hundred, or all that a search finds. The forms of a month are few enough to be searched in memory. */
async function getRecentListData(
  isSubmitted: boolean,
  onlyUnlinked: boolean,
  searchText: string,
  userID: string | null | undefined,
  onlyOwn: boolean,
) {
  // The limit has to go when there is a search, because the names are filtered after the query: a
  // match beyond the limit would otherwise never be found. Blanks alone keep the limit.
  const limit = searchText.trim() === '' ? LIST_MAX_LIMIT : undefined;
  // While picking, the query gets null for the user, whatever `userID` holds.
  const forms = await tables.FormSubmission.getFormSubmissionViewsRecents(
    isSubmitted,
    onlyUnlinked,
    limit,
    onlyUnlinked ? null : userID,
    onlyOwn,
  );
  return searchRows(forms, searchText, nameAlone);
}

/**
 * Defined outside the component so that it stays the same type; one made at each render would have
 * React mount every separator anew.
 */
const Separator = () => <DividerSpacing value={4} />;

/** The drafts, or the submitted forms, that were changed during the last month, and all drafts of the user's own. */
export function RecentForms({ isSubmitted, onlyOwn = false, onPick, asset }: RecentFormsProps) {
  const [searchText, setSearchText] = useState('');
  // The read depends on this flag and not on `onPick` itself, which `RecentPicker` makes anew at
  // each render.
  const isPicking = onPick !== undefined;
  const userID = useAppSelector((state) => state.currentUser.userID);
  const {
    value: forms,
    reading,
    error,
    again,
  } = useRead(
    () => getRecentListData(isSubmitted, isPicking, searchText, userID, onlyOwn),
    [
      isSubmitted,
      isPicking,
      searchText,
      userID,
      onlyOwn,
      useChanges('FormSubmission', 'FormTemplate', 'User'),
    ],
  );
  // Tells a pull from the other reads, so that typing a search or a change in the tables doesn't
  // show the refresh spinner.
  const [isPulled, setIsPulled] = useState(false);
  // Ends the spinner as soon as no read is under way, also after one that failed.
  if (isPulled && !reading) setIsPulled(false);
  const refresh = () => {
    again();
    setIsPulled(true);
  };
  // Stays null while picking, since the tap then goes to `onPick`. Closing the window only clears
  // it; what was changed there reaches the list through `useChanges`.
  const [opened, setOpened] = useState<FormSubmissionView | null>(null);

  return (
    <Page style={globalSS.bg_color_primary}>
      <SearchBar onTextChanged={setSearchText} />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        {...testProps(isSubmitted ? 'RecentSubmissionList' : 'RecentDraftList')}
        data={forms}
        keyExtractor={({ formSubmissionID }) => formSubmissionID!}
        renderItem={({ item }) => <RecentCell item={item} onPress={preventDoubleTap(onPick ?? setOpened)} />}
        ItemSeparatorComponent={Separator}
        ListFooterComponent={<ListFooterComponent count={forms?.length} />}
        contentContainerStyle={globalSS.ph16}
        refreshControl={<RefreshControl refreshing={isPulled} onRefresh={refresh} />}
      />
      {opened ? <FormWindow entry={opened} asset={asset} onClose={() => setOpened(null)} /> : null}
    </Page>
  );
}
