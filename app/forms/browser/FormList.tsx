/*
 * Draws one level of the forms browser and, over it, the form that is opened from there.
 * `getFormsListData` turns folders and templates into rows of one shape, which the search then
 * narrows. A tap on a folder pushes this same screen with the folder's ID, while a template, a
 * chosen draft or the route's params fill `opened`, which draws the form. `PickerContext` tells
 * whether somebody waits for a new form: if so, the form takes over the picker's links and closes
 * through its `onModalClose`, and drafts and recent forms aren't offered.
 */
import { createContext, useContext, useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { AppRoute } from '@/app/constants/routes';
import type { FormLinks } from '@/app/forms/engine/createSubmission';
import type { FormContext } from '@/app/forms/engine/initializeFormData';
import type { FormToFill } from '@/app/forms/engine/openForm';
import type { FormClosed } from '@/app/forms/FormChangeTypes';
import { FormDetailsNavigator } from '@/app/forms/FormDetailsNavigator';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { nameAlone, searchRows } from '@/app/kit/lists/searchData';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { headerArrow } from '@/app/kit/navigation/StackHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { tables } from '@/KorvaneLib/Database/registry';
import { FormCell } from './FormCell';
import { FormDraftsActionSheet } from './FormDraftsActionSheet';

interface FormListParams {
  /** The folder; without it, the top level. */
  formTemplateCategoryIDProp?: string | null;
  titleProp?: string | null;
  isFromToolsTab?: boolean;
  /** A template to begin at once. */
  formTemplateID?: string | null;
  formTemplateTitle?: string | null;
}

declare global {
  interface RouteParams {
    [AppRoute.FORMS]: FormListParams | undefined;
  }
}

/** Somebody who wants a new form, and what it is to belong to. */
export interface NewFormPicker extends FormLinks, FormContext {
  isInspection?: true;
  onModalClose: FormClosed;
}

/** Holds for every level of the browser. */
export const PickerContext = createContext<NewFormPicker | null>(null);

/**
 * Folders and templates share one list, so `id` is a folder's or a template's and has to be read
 * together with `isFolder`.
 */
interface ListedRow {
  id: string;
  name: string;
  isFolder: boolean;
  draftCount: number;
}

const text = textsOf('scenes.forms.formslist');

/** Of a template that the office has withdrawn no form is begun; its drafts stand among the recent ones. */
async function getFormsListData(categoryID: string | null | undefined): Promise<ListedRow[]> {
  const { FormTemplate, FormTemplateCategories } = tables;
  // Both reads run at once, and if either fails the whole result fails, so the screen never gets
  // folders without their templates.
  const [folders, templates] = await Promise.all([
    categoryID
      ? FormTemplateCategories.getFormTemplateCatagoriesByCategoryID(categoryID)
      : FormTemplateCategories.getFormTemplateCatagoriesByTopLevel(),
    FormTemplate.getFormTemplateDraftViewsByFormTemplateCategoryID(categoryID),
  ]);
  // The presence of the key `formTemplateID` tells a template from a folder, so folder rows must
  // not carry that key, not even with null. A template with two drafts becomes a row with
  // `isFolder` false and `draftCount` 2; a folder's count is 0 in any case.
  return [...folders, ...templates.filter(({ deleted }) => !deleted)].map((row) => ({
    name: row.name ?? '',
    ...('formTemplateID' in row
      ? { id: row.formTemplateID!, isFolder: false, draftCount: row.draftCount }
      : { id: row.formTemplateCategoryID!, isFolder: true, draftCount: 0 }),
  }));
}

function useHeader(
  { navigation, route: { params } }: ScreenProps<typeof AppRoute.FORMS>,
  picker: NewFormPicker | null,
) {
  const { titleProp, isFromToolsTab } = params ?? {};
  useLayoutEffect(() => {
    // The title comes first, also for a picker: inside a folder the way out leads back one level,
    // and only the top level offers to cancel.
    if (titleProp) {
      navigation.setOptions({ title: titleProp, headerLeft: () => <HeaderBack /> });
    } else if (picker) {
      // Wrapped so that the press event doesn't reach `onModalClose`, which would take it for a
      // change. Called with nothing, it says that no form was saved.
      const cancel = <HeaderRightLink label={text('cancelbutton')} onPress={() => picker.onModalClose()} />;
      navigation.setOptions({ title: text('formstitle'), headerLeft: () => cancel });
    } else {
      // Without the guard, a quick second tap would push the recent forms twice.
      const showRecent = preventDoubleTap(() => navigation.push(AppRoute.RECENT_LIST));
      navigation.setOptions({
        title: text('formstitle'),
        headerLeft: isFromToolsTab ? () => <HeaderBack /> : headerArrow,
        headerRight: () => (
          <HeaderRightLink
            label={text('recentbutton')}
            accessibilityLabel="recentButton"
            onPress={showRecent}
          />
        ),
      });
    }
  }, [navigation, titleProp, isFromToolsTab, picker]);
}

/** One level of the forms browser: its folders, then its templates. */
export function FormList(screen: ScreenProps<typeof AppRoute.FORMS>) {
  const { navigation, route } = screen;
  const picker = useContext(PickerContext);
  useHeader(screen, picker);

  const categoryID = route.params?.formTemplateCategoryIDProp;
  // As a dependency of the read below, this makes the list read again when one of these tables
  // changes. Submissions are among them because beginning or sending a draft alters the counts on
  // the badges.
  const changes = useChanges('FormTemplate', 'FormTemplateCategory', 'FormSubmission');
  const { value: rows, error, again } = useRead(() => getFormsListData(categoryID), [categoryID, changes]);
  // During a download an empty level may still fill up, so the list then leaves out the message
  // that there is nothing.
  const isDownloading = useAppSelector((state) => state.downloading.isDownloading);
  const refreshControl = usePullToRefresh([
    tables.FormTemplate,
    tables.FormTemplateCategories,
    tables.FormSubmission,
  ]);
  const [searchText, setSearchText] = useState('');
  // The whole row is kept, since the sheet needs the template's name as well as its ID.
  const [withDrafts, setWithDrafts] = useState<ListedRow | null>(null);

  // The form on the screen, or null for none. It is spread after `picker`, so its own fields win
  // where both have one.
  const [opened, setOpened] = useState<FormToFill | null>(null);
  // A scanned code may name a template while this screen is open already.
  const [heeded, setHeeded] = useState<FormListParams>();
  // Params are compared by identity, so a new object that names the same template counts as a new
  // request. `heeded` begins undefined, which means that params present at the first render are
  // heeded too. It has to be set here before anything else is decided: state set while rendering
  // makes React render again at once, and without this the condition would hold forever.
  if (heeded !== route.params) {
    setHeeded(route.params);
    const { formTemplateID: formId, formTemplateTitle: title } = route.params ?? {};
    // A form that is open already isn't replaced, as the person may be filling it in. The request
    // is not kept for later either.
    if (formId && !opened) setOpened({ formId, title });
  }

  // Each folder becomes a screen of its own on the stack, so going back returns to the parent
  // level with its search text intact.
  const open = ({ id, name, isFolder }: ListedRow) =>
    isFolder
      ? navigation.push(AppRoute.FORMS, { formTemplateCategoryIDProp: id, titleProp: name })
      : setOpened({ formId: id, title: name });

  return (
    <View {...testProps('page')} style={globalSS.flex1}>
      <Page>
        <SearchBar onTextChanged={setSearchText} />
        <SearchResultList
          searchText={searchText}
          error={error}
          again={again}
          {...testProps('formsList')}
          data={searchRows(rows ?? [], searchText, nameAlone)}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => (
            <FormCell
              title={item.name}
              isFolder={item.isFolder}
              draftCount={picker ? 0 : item.draftCount}
              onPress={() => open(item)}
              onDraftPress={() => setWithDrafts(item)}
            />
          )}
          ListEmptyComponent={rows ? (isDownloading ? null : ListEmptyComponent) : ListActivityIndicator}
          refreshControl={refreshControl}
        />
      </Page>
      {withDrafts ? (
        <FormDraftsActionSheet
          formTemplateID={withDrafts.id}
          title={withDrafts.name}
          onActionButtonPress={(draft) => {
            // This takes the sheet away whether or not a draft was chosen. The state changes only
            // with the next render, so `withDrafts` still has its row in the lines below.
            setWithDrafts(null);
            if (draft)
              setOpened({
                formId: withDrafts.id,
                formSubmissionID: draft.formSubmissionID,
                title: draft.name,
              });
          }}
        />
      ) : null}
      {opened ? (
        <FormDetailsNavigator
          {...picker}
          {...opened}
          isInspection={picker !== null}
          isBackKeyDisabled
          onFormListModalClose={() => setOpened(null)}
          onFormDetailsModalClose={picker?.onModalClose}
        />
      ) : null}
    </View>
  );
}
