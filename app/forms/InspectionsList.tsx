import { useState } from 'react';

import { Page } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { textsOf } from '@/app/strings/translator';
import { RecentCell } from '@/app/widgets/cells/RecentCell';
import type { FormLinks } from './engine/createSubmission';
import type { FormContext } from './engine/initializeFormData';
import { FormChangeTypes, type FormClosed } from './FormChangeTypes';
import { FormWindow, type InspectionEntry } from './FormWindow';

export interface InspectionsListProps
  extends Pick<FormLinks, 'taskID' | 'jobID' | 'assignmentID'>, Pick<FormContext, 'asset'> {
  inspectionsList: readonly InspectionEntry[];
  titleStr?: string;
  /** The text of the way out. */
  cancel?: string;
  isLeftEnabled?: boolean;
  onCancel: () => void;
}

const text = textsOf('scenes.forms.inspectionlistmodal');

const keyOf = (entry: InspectionEntry) => entry.formSubmissionID ?? entry.formTemplateID ?? '';

/** All forms of a job, a line item or a task, with the templates that it still asks for. Its caller gives the window. */
export function InspectionsList({
  inspectionsList,
  titleStr,
  cancel,
  isLeftEnabled = true,
  onCancel,
  ...context
}: InspectionsListProps) {
  // What has become of the given entries since: a template that was just filled in must not be offered again.
  // It counts until the caller replaces the entry, who then knows better.
  const [newer, setNewer] = useState<ReadonlyMap<InspectionEntry, InspectionEntry | null>>(new Map());
  const [opened, setOpened] = useState<{ given: InspectionEntry; entry: InspectionEntry } | null>(null);
  const rows = inspectionsList.flatMap((given) => {
    const entry = newer.get(given);
    return entry === null ? [] : { given, entry: entry ?? given };
  });

  const closed: FormClosed = (change, saved) => {
    setOpened(null);
    if (!opened || !saved) return;
    const { given } = opened;
    const withoutDraft = given.formSubmissionID ? null : given;
    setNewer(new Map(newer).set(given, change === FormChangeTypes.DELETED ? withoutDraft : saved));
  };

  return (
    <Page style={globalSS.bg_color_primary}>
      <FormModalHeader
        label={titleStr ?? text('header')}
        labelLeft={cancel ?? text('cancel')}
        isLeftEnabled={isLeftEnabled}
        onCancel={onCancel}
      />
      <FlatListBase
        {...testProps('list')}
        data={rows}
        keyExtractor={({ given }) => keyOf(given)}
        renderItem={({ item }) => <RecentCell item={item.entry} onPress={() => setOpened(item)} />}
        ItemSeparatorComponent={() => <DividerSpacing value={4} />}
        ListEmptyComponent={ListEmptyComponent}
        contentContainerStyle={[globalSS.ph16, globalSS.pv8]}
      />
      {opened ? <FormWindow {...context} entry={opened.entry} onClose={closed} /> : null}
    </Page>
  );
}
