/*
 * Holds the plan of a job in local state while line items and phases are added, changed or
 * deleted, and saves job and plan together. Edits go through `change`, which closes the open
 * window, replaces the plan and passes it to `updateAssignCollection`, so the caller has it even
 * if the person steps back without saving. `adding` and `editing` decide which window is drawn
 * over the list. `save` gives the job and the plan to `saveJob`, whereas a new phase has already
 * been stored by its own form when it arrives here.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import type { MenuList } from '@/app/constants/menus';
import type { CreateJobRoute } from '@/app/constants/routes';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useAppSelector } from '@/app/store/hooks';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { getListOfJobTemplatesQuery } from '@/KorvaneLib/Database/tables/jobs/JobTemplatesTable';
import { CreateEditAssignmentCollectionScreen } from './CreateEditAssignmentCollectionScreen';
import { CreateJobPhaseScreen } from './CreateJobPhaseScreen';
import { type Phase, type Plan, type PlannedLineItem, totalOf, withLineItem, withoutLineItem } from './plan';
import { PlanList } from './PlanList';
import { createNewAssignmentCollections, saveJob } from './storedPlan';

interface JobBuilderParams {
  /** As the form has left it. */
  job: JobRow;
  /** The row from which the form began; none for a new job. */
  storedJob?: JobRow;
  /** What is stored, under whatever an earlier visit has planned. */
  plan: Plan;
  /**
   * Called with the whole plan after each edit, before anything is saved, so that a later visit
   * can begin with it.
   */
  updateAssignCollection: (plan: Plan) => void;
  /**
   * Gets the job as `saveJob` returns it, not the one that the form passed in.
   */
  onSavePressed: (job: JobRow) => void;
}

/**
 * Merges this screen's parameters into the global route map, from which `ScreenProps` takes the
 * type of `route.params`.
 */
declare global {
  interface RouteParams {
    [CreateJobRoute.BUILD_JOB_SCREEN]: JobBuilderParams;
  }
}

const text = textsOf('scenes.jobs.jobbuilder');

/**
 * The accessibility labels also tell the entries apart when one is pressed: `createphase` opens
 * the phase form, and any other label opens the template picker. A third entry would need its own
 * case there.
 */
const menuList: MenuList = [
  {
    name: 'scenes.jobs.jobbuilder.addformtemplate',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'addjobtemplate',
  },
  {
    name: 'scenes.jobs.jobbuilder.createphase',
    icon: Images.PLUS_CIRCLE_OUTLINE,
    accessibilityLabel: 'createphase',
  },
];

/** Plans the work of a job, and saves both. */
export function JobBuilderScreen({ navigation, route }: ScreenProps<typeof CreateJobRoute.BUILD_JOB_SCREEN>) {
  const { job, storedJob, plan: opened, updateAssignCollection, onSavePressed } = route.params;
  const userID = useAppSelector((state) => state.currentUser.userID) ?? null;
  // `opened` is only the starting value. From the first edit on, this state is the newer one.
  const [plan, setPlan] = useState(opened);
  const [adding, setAdding] = useState<'template' | 'phase' | null>(null);
  // What the line item editor starts from: `{}` for a new line item, `{ phase }` for a new one
  // under that phase, `{ item }` for an existing one. Null means that the editor isn't drawn.
  const [editing, setEditing] = useState<{ item?: PlannedLineItem; phase?: Phase } | null>(null);

  // Resets both states, since `change` calls it without knowing which window the edit came from.
  const close = () => {
    setAdding(null);
    setEditing(null);
  };
  // Computes the next plan once, so that the state and the caller hold the same object. `edit` has
  // to return a new plan rather than alter the one it gets, or React would see no change and skip
  // the redraw.
  const change = (edit: (plan: Plan) => Plan) => {
    close();
    const next = edit(plan);
    setPlan(next);
    updateAssignCollection(next);
  };
  const [addTemplate, isAdding] = useAction(
    'JobBuilderScreen.addTemplate',
    async ([template]: ChosenEntry[]) => {
      // A pick without an entry adds nothing, but still closes the picker through `change`. If
      // making the line items throws, `change` isn't reached: the plan stays as it was and the
      // picker stays open.
      const added = template ? await createNewAssignmentCollections(template.id, job, userID) : [];
      // Adds the line items one after the other, each to the plan that the last step returned.
      // `reduce` also passes an index and the array, so an optional third parameter on
      // `withLineItem` would receive the index.
      change((before) => added.reduce(withLineItem, before));
    },
    tellReadFailure,
  );
  const [save] = useAction('JobBuilderScreen.save', async () => {
    // If this throws, the caller isn't told of a save. Refused line items don't throw; they come
    // back as messages beside the saved job.
    const { saved, refused } = await saveJob(storedJob, job, plan);
    onSavePressed(saved);
    // The save counts as done even when single line items were refused, so the alert follows the
    // callback and shows one message to a line.
    if (refused.length > 0)
      showAutoDismissAlert(translator('utils.alerts.title.posterror'), refused.join('\n'));
  });

  // A plan that was opened empty and hasn't been edited shows 0.00 without being summed. After any
  // edit the sum comes from `totalOf`, even if the last line item has gone.
  const total = plan !== opened || plan.lineItems.length > 0 ? totalOf(plan.lineItems) : '0.00';
  return (
    <RenderSaveHeaderPage
      title={text('title')}
      formModalHeaderProps={{ iconLeft: Images.ARROW_LEFT, labelLeft: undefined, labelRight: text('save') }}
      onCancelPressed={() => navigation.goBack()}
      onSavePressed={() => save()}
      bottomContainerChildren={
        <Text
          testID="Job Total"
          style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.text_right, globalSS.pv8]}
        >
          {text('jobtotal', { total: shownNumber(total) })}
        </Text>
      }
    >
      <Row style={styles.actions}>
        <Button
          text={text('addlineitem')}
          buttonType={ButtonTypes.PRIMARY}
          onPress={preventDoubleTap(() => setEditing({}))}
          style={globalSS.flex1}
        />
        <MenuButton
          accessibilityLabel="Job Builder Menu"
          menuList={menuList}
          menuButtonLocation={MenuButtonLocations.BOTTOM}
          onMenuItemPressed={(item) =>
            setAdding(item.accessibilityLabel === 'createphase' ? 'phase' : 'template')
          }
          buttonStyle={[globalSS.buttonCard, globalSS.w60]}
        >
          <Icon name={Images.DOTS_HORIZONTAL} />
        </MenuButton>
      </Row>
      <PlanList
        plan={plan}
        onOpen={(item) => setEditing({ item })}
        onAdd={(phase) => setEditing({ phase })}
      />
      {adding === 'template' ? (
        <SelectionListModal
          title={`${translator('scenes.jobs.createjob.select')} ${text('jobtemplate')}`}
          entityType={tables.JobTemplates}
          query={getListOfJobTemplatesQuery()}
          onChosen={addTemplate}
          onClose={close}
        />
      ) : null}
      {adding === 'phase' ? (
        <CreateJobPhaseScreen
          onAddPressed={(phase) =>
            change((before) => ({ ...before, newPhases: [...before.newPhases, phase] }))
          }
          onModalCancel={close}
        />
      ) : null}
      <SaveModal saving={isAdding} />
      {editing ? (
        <CreateEditAssignmentCollectionScreen
          job={job}
          userID={userID}
          selectedPhase={editing.phase}
          assignmentCollection={editing.item}
          onSavePressed={(item) => change((before) => withLineItem(before, item))}
          onDeletePressed={(item) => change((before) => withoutLineItem(before, item))}
          onModalClose={close}
        />
      ) : null}
    </RenderSaveHeaderPage>
  );
}

const styles = StyleSheet.create({ actions: { gap: 12, padding: 16, paddingBottom: 8 } });
