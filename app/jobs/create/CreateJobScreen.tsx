/*
 * Shows the form of a new or stored job and, on NEXT, works out the plan of line items that the
 * builder opens with. The form is a draft over the job as it was opened, and pressing NEXT reduces
 * it to the changed fields. Those changes are laid over two bases: the opened row, for saving, and
 * the row now in the database, for planning. The plan stays in this screen's state, so each
 * further press of NEXT starts from what the builder last reported.
 */
import { useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { CreateJobRoute } from '@/app/constants/routes';
import { EMPTY_PLAN, type Plan } from '@/app/jobs/builder/plan';
import { planFor } from '@/app/jobs/builder/planFor';
import { readPlan } from '@/app/jobs/builder/storedPlan';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { CreateJobParams } from './CreateJobNavigator';
import { changeJobForm, isJobFormComplete, jobChanges, openJob } from './jobForm';
import { JobFormSections } from './JobFormSections';

/**
 * Adds this screen's parameters to the shared RouteParams interface by declaration merging, which
 * lets ScreenProps type `route.params` from the route's name.
 */
declare global {
  interface RouteParams {
    [CreateJobRoute.CREATE_JOB_SCREEN]: CreateJobParams;
  }
}

const text = textsOf('scenes.jobs.createjob');

/** A job's own fields. Nothing is stored before the builder saves. */
export function CreateJobScreen({ navigation, route }: ScreenProps<typeof CreateJobRoute.CREATE_JOB_SCREEN>) {
  const { onModalClose } = route.params;
  const { jobData } = route.params.data;
  const user = useAppSelector((state) => state.currentUser);
  const { value, error, again } = useReadOnce(() => openJob(jobData, user));
  const { opened, draft: form, change } = useEdits(value);
  // Kept here with the job that it was made for, so that it outlives a step back from the builder.
  const [planned, setPlanned] = useState<{ plan: Plan; job?: JobRow }>({ plan: EMPTY_PLAN });

  const [next] = useAction('CreateJobScreen.next', async () => {
    if (!opened || !form) return;
    if (!isJobFormComplete(form)) return tellMissingFields();
    const { row, isNew } = opened;
    // A stored job is compared with what was opened, so a field the user left alone is absent here
    // and cannot overwrite a newer value.
    const changes = jobChanges(form, isNew ? undefined : opened);
    const job = { ...row, ...changes };
    // Line items edited in a former visit replace their stored rows here; the others are read
    // afresh.
    const before = await readPlan(job.jobID!, planned.plan);
    // A colleague may have moved the job since this was opened, and its line items with it.
    const stored = (!isNew && (await tables.Jobs.getEntity(row.jobID))) || row;
    // If the office changed the client meanwhile and the user did not, this has the new client
    // while `job` still has the opened one, so prices follow the new client.
    const after = { ...stored, ...changes };
    // New line items are measured from the job of the former visit. If that began at 8:00 and the
    // form now says 9:00, a new item that began at 8:00 moves by 3600 seconds; measured from the
    // stored job instead, it could move by the wrong amount.
    const plan = await planFor(before, stored, planned.job ?? stored, after, user.userID ?? null);
    setPlanned({ plan, job });
    navigation.navigate(CreateJobRoute.BUILD_JOB_SCREEN, {
      job,
      storedJob: isNew ? undefined : row,
      plan,
      // The plan changes while its job stays the one it was made for, which the next press of NEXT
      // needs as its starting point.
      updateAssignCollection: (next) => setPlanned({ plan: next, job }),
      // Reports true just for a stored job with at least one changed field; a new job, or changes
      // to line items alone, give false.
      onSavePressed: (saved) => onModalClose(!isNew && Object.keys(changes).length > 0, saved),
    });
  });

  return (
    <RenderSaveHeaderScrollViewPage
      title={text(jobData ? 'editjobtitle' : 'createjobtitle')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelLeft: undefined, labelRight: text('next') }}
      input={form && [form, planned.plan.lineItems.filter(({ edited }) => edited)]}
      onCancelPressed={() => onModalClose(false)}
      onSavePressed={() => next()}
      saveEnabled={Boolean(form)}
    >
      {form ? (
        <JobFormSections form={form} onChange={(changes) => change((now) => changeJobForm(now, changes))} />
      ) : null}
      {form && !error ? null : <ReadState error={error} again={again} />}
    </RenderSaveHeaderScrollViewPage>
  );
}
