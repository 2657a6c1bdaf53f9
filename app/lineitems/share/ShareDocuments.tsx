/*
 * Lists tickets and forms with checkboxes, under a search bar and a field for the file name. The
 * picks and the file name belong to the parent: they come in as props and go back through
 * callbacks, so a tick appears only after the parent has rendered again. The search text alone is
 * held here, and it narrows what is listed without touching what is picked.
 */
import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { Pressable } from '@/app/kit/controls/Pressable';
import { FormCheckboxView } from '@/app/kit/inputs/FormCheckboxView';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Divider } from '@/app/kit/layouts/dividers';
import { memoRow } from '@/app/kit/lists/memoRow';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { SharedDocument } from './documents';

interface ShareSelectCellProps {
  item: SharedDocument;
  isTicked: boolean;
  onChange: (item: SharedDocument) => void;
}

/**
 * The whole row acts as the checkbox: it carries the role, the state and the press handler, while
 * the box at its end only shows the value. The label joins name and date, so that two documents of
 * the same name can be told apart by ear.
 */
const ShareSelectCell = memoRow(function ShareSelectCell({ item, isTicked, onChange }: ShareSelectCellProps) {
  const name = item.name ?? '';
  const date = formatDate(item.createdOn, DATE_TIME_FORMATS.LONG_DATE_TIME);
  return (
    <>
      <Pressable
        role="checkbox"
        aria-checked={isTicked}
        aria-label={`${name}, ${date}`}
        onPress={() => onChange(item)}
        style={[globalSS.flex_row, globalSS.ai_center, globalSS.ph16, globalSS.pv8, globalSS.bg_color_white]}
      >
        <View style={globalSS.flex1}>
          <Text {...testProps(name)} numberOfLines={1} style={globalSS.fs3}>
            {name}
          </Text>
          <Text {...testProps('Submitted Date')} style={[globalSS.fs2, globalSS.color_label_secondary]}>
            {date}
          </Text>
        </View>
        <FormCheckboxView value={isTicked} checkBoxAccessibilityLabel={`${name}-CheckBox`} />
      </Pressable>
      <Divider />
    </>
  );
});

const Heading = ({ title }: { title: string }) => (
  <Text role="heading" aria-level={2} style={[globalSS.sectionHeader, globalSS.mh16, globalSS.mt16]}>
    {title}
  </Text>
);

interface ShareDocumentsProps {
  tickets: readonly SharedDocument[];
  forms: readonly SharedDocument[];
  /**
   * Holds picks from both lists together. A newly ticked document is added at the end, and
   * unticking keeps the order of the others.
   */
  attached: readonly SharedDocument[];
  onAttachedChanged: (attached: SharedDocument[]) => void;
  fileName: string;
  /**
   * Appears only as the placeholder, with ".pdf" behind it; it is never written into `fileName`,
   * which stays empty until something is typed.
   */
  defaultName: string;
  onFileNameChanged: (fileName: string) => void;
}

/** The page on which the documents are picked and their file is named. */
export function ShareDocuments({
  tickets,
  forms,
  attached,
  onAttachedChanged,
  fileName,
  defaultName,
  onFileNameChanged,
}: ShareDocumentsProps) {
  // A ticked document that the search hides stays in `attached` and is still shared.
  const [searchText, setSearchText] = useState('');
  // Ignores case and finds the text anywhere in the name: "ann" finds "Joanna". A document without
  // a name counts as an empty string, so it is listed only while the search is empty.
  const matches = ({ name }: SharedDocument) => (name ?? '').toLowerCase().includes(searchText.toLowerCase());
  // The length is checked before the search is applied. A list that has no documents gets no
  // section, while one whose documents are all filtered out keeps its section with no rows.
  const sections = [
    { key: translator('scenes.jobs.jobinfo.servicetickets'), all: tickets },
    { key: translator('scenes.jobs.share.forms'), all: forms },
  ].flatMap(({ key, all }) => (all.length > 0 ? [{ key, data: all.filter(matches) }] : []));

  // Compares IDs, not objects, because the parent builds the ticket entries anew on each render
  // and an attached one may be an older object.
  const without = (item: SharedDocument) =>
    attached.filter((other) => other.formSubmissionID !== item.formSubmissionID);
  // A document is ticked if taking it out shortens the list. With a and b attached, taking out b
  // leaves 1 of 2, so b is ticked; taking out c leaves 2 of 2, so c isn't.
  const isTicked = (item: SharedDocument) => without(item).length < attached.length;
  const nameTitle = translator('scenes.jobs.jobinfo.filename');
  return (
    <View style={globalSS.flex1}>
      <SearchBar placeHolderTxt={translator('components.searchbar.search')} onTextChanged={setSearchText} />
      <SectionListBase
        sections={sections}
        keyExtractor={(item) => item.formSubmissionID!}
        ListHeaderComponent={
          <>
            <Heading title={nameTitle} />
            <TextInput
              {...testProps(nameTitle)}
              value={fileName}
              onChangeText={onFileNameChanged}
              placeholder={`${defaultName}.pdf`}
              placeholderTextColor={globalStyles.colorLabelSecondary}
              style={[
                globalSS.fs3,
                globalSS.ph16,
                globalSS.bg_color_white,
                globalSS.color_black,
                { minHeight: TOUCH_SIZE },
              ]}
            />
          </>
        }
        renderSectionHeader={({ section }) => <Heading title={section.key} />}
        renderItem={({ item }) => (
          <ShareSelectCell
            item={item}
            isTicked={isTicked(item)}
            onChange={() => onAttachedChanged(isTicked(item) ? without(item) : [...attached, item])}
          />
        )}
      />
    </View>
  );
}
