/*
 * Draws the form for one completion draft as a list: the tasks that need an answer, then the
 * equipment, with the completion time above and the signature below where the settings ask for
 * them. The answers live in the caller's draft; each input sends its change up through `setDraft`,
 * and the new draft comes back as a prop. The one state kept here is whether the signature window
 * is open. Nothing is checked or saved here.
 */
import { type Dispatch, type SetStateAction, useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { TaskDetailLabel } from '@/app/tasks/taskRows';
import { SignatureBox } from '@/app/widgets/signature/SignatureBox';
import type { TaskToComplete } from '@/app/widgets/tasks/taskOperations';
import type { UnsubmittedForm } from '@/KorvaneLib/Database/tables/maintenance/taskForms';
import { type AssetEntry, type CompletionDraft, isFormMissing } from './completionDraft';
import { CompletedSection, EquipmentSection, SignatureSection, TaskSection } from './completionSections';

interface CompletionInputsProps {
  draft: CompletionDraft;
  setDraft: Dispatch<SetStateAction<CompletionDraft>>;
  /**
   * How often a completion was turned back for missing answers. The sections get it as it is.
   */
  refusals: number;
}

/**
 * The two kinds share one list and are told apart by `readings`, which marks an asset entry.
 */
type Entry = TaskToComplete | AssetEntry;

/** All that the company asks for when tasks are completed. */
export function CompletionInputs({ draft, setDraft, refusals }: CompletionInputsProps) {
  const { settings, tasks, assets, requiredForms, durations } = draft;
  const [isSigning, setIsSigning] = useState(false);
  // Works on the draft as it is when the change is applied, not as it was last drawn, so a change
  // that comes after a wait does not undo newer ones. The merge is shallow: a change inside
  // `durations` or `assets` must bring the rest of that value along.
  const change = (changes: (now: CompletionDraft) => Partial<CompletionDraft>) =>
    setDraft((now) => ({ ...now, ...changes(now) }));

  const formDeleted = (row: UnsubmittedForm) =>
    void attempt(
      'CompletionInputs.formDeleted',
      async () => {
        // The database decides what is left. If the form is still missing, the row stays without
        // its submission, to be filled in again; otherwise it leaves the draft.
        const left = (await isFormMissing(row)) ? [{ ...row, formSubmissionID: null }] : [];
        change((now) => ({
          requiredForms: now.requiredForms.flatMap((other) => (other === row ? left : [other])),
        }));
      },
      tellReadFailure,
    );

  // Tasks that have at least one required form, whether or not it is submitted yet.
  const withForms = new Set<string | null>(requiredForms.map(({ Task }) => Task.taskID));
  // When durations are asked for, all tasks are listed, otherwise just those with a form: of three
  // tasks with one form among them, one is shown. A section without rows is dropped, so no header
  // stands alone.
  const sections: { key: string; data: readonly Entry[] }[] = [
    {
      key: translator('global.entities.tasks_plural'),
      data: tasks.filter(({ taskID }) => settings.taskDuration || withForms.has(taskID)),
    },
    { key: translator('utils.taskcompletionformatter.equipmentsection'), data: assets },
  ].filter(({ data }) => data.length > 0);

  // Assets are found again by ID, since each change puts a new object in place of the entry. A
  // form row is found by identity, because one task may have several, and it is replaced as a
  // whole.
  const renderItem = ({ item }: { item: Entry }) =>
    'readings' in item ? (
      <EquipmentSection
        entry={item}
        asksForPresence={Boolean(settings.requireProofOfPresence)}
        refusals={refusals}
        onChange={(changes) =>
          change((now) => ({
            assets: now.assets.map((entry) =>
              entry.assetID === item.assetID ? { ...entry, ...changes } : entry,
            ),
          }))
        }
      />
    ) : (
      <TaskSection
        task={item}
        asksForDuration={Boolean(settings.taskDuration)}
        typedDuration={durations[item.taskID!]}
        requiredForms={requiredForms}
        refusals={refusals}
        onDuration={(typed) => change((now) => ({ durations: { ...now.durations, [item.taskID!]: typed } }))}
        onForm={(row, changes) =>
          change((now) => ({
            requiredForms: now.requiredForms.map((other) => (other === row ? { ...row, ...changes } : other)),
          }))
        }
        onFormDeleted={formDeleted}
      />
    );
  // The notice for an empty list is left out when the time or the signature is asked for, as there
  // is then something to answer even without rows. Picking a time also sets `isTimePicked`, which
  // tells it from a time nobody chose.
  return (
    <>
      <SectionListBase
        sections={sections}
        keyExtractor={(item) => ('readings' in item ? item.assetID : item.taskID!)}
        renderSectionHeader={({ section }) => <TaskDetailLabel text={section.key} />}
        renderItem={renderItem}
        stickySectionHeadersEnabled={false}
        contentContainerStyle={globalSS.page}
        ListHeaderComponent={
          settings.completedDate ? (
            <CompletedSection
              value={draft.completedAt}
              onChange={(completedAt) => change(() => ({ completedAt, isTimePicked: true }))}
            />
          ) : null
        }
        ListFooterComponent={
          settings.confirmationSignature ? (
            <SignatureSection
              signature={draft.signature}
              refusals={refusals}
              onPress={() => setIsSigning(true)}
            />
          ) : null
        }
        ListEmptyComponent={
          settings.completedDate || settings.confirmationSignature ? null : ListEmptyComponent
        }
      />
      {isSigning ? (
        <RenderModalView>
          <SignatureBox
            image={draft.signature}
            onSave={(signature) => change(() => ({ signature }))}
            onModalClose={() => setIsSigning(false)}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}
