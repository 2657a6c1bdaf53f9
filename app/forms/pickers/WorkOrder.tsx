/*
 * Edits the description, lead and DRIs of the task that one answer of a live form asks for. The
 * stored values are read once into `stored`, while the user's edits collect apart in `changes`;
 * what is drawn is the second laid over the first. The employee list hands its picks back through
 * callbacks into `changes`. The form itself is written when the user chooses to save on leaving,
 * and discarding simply leaves.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { AppRoute } from '@/app/constants/routes';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import type { WorkOrderRule } from '@/app/forms/engine/template';
import { AnswerField } from '@/app/forms/questions/controls';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { Card, Page, PageBody } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ReadState } from '@/app/kit/lists/ReadState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { readPeople, type Person } from './readPeople';

interface WorkOrderParams {
  form: LiveForm;
  componentId: string;
  workOrder: WorkOrderRule;
}

declare global {
  interface RouteParams {
    [AppRoute.WORK_ORDER]: WorkOrderParams;
  }
}

const text = textsOf('scenes.forms.workorder');

/**
 * Turns the ids of the answer into people with names. The lead falls back to the rule's `leadID`
 * when the answer has none or an empty one. A lead that the device doesn't know gives an empty
 * list, because `readPeople` drops unknown ids.
 */
async function hydrateForm({ form, componentId, workOrder }: WorkOrderParams) {
  const answer = form.answers[componentId];
  const [lead, dris] = await Promise.all([
    readPeople([answer?.taskLead || workOrder.leadID]),
    readPeople(answer?.taskDRIs ?? []),
  ]);
  return { lead, dris, description: answer?.taskDesc ?? '' };
}

interface PeopleProps {
  id: 'Lead' | 'DRI';
  title: string;
  names: readonly string[];
  onPress: () => void;
}

/**
 * The index serves as key because two people can share a name. The joined names are also the
 * accessibility value, so they are read out with the title.
 */
const People = ({ id, title, names, onPress }: PeopleProps) => (
  <Pressable
    accessibilityLabel={title}
    accessibilityValue={{ text: names.join(', ') }}
    onPress={preventDoubleTap(onPress)}
    style={globalSS.mt16}
  >
    <Card>
      <Text {...testProps(id)} style={globalSS.fs3}>
        {title}
      </Text>
      {names.map((name, index) => (
        <Text
          key={index}
          {...testProps(`${id}Name`)}
          style={[globalSS.fs3, globalSS.color_action, globalSS.mt4]}
        >
          {name}
        </Text>
      ))}
    </Card>
  </Pressable>
);

/** Describes the task that an answer asks for, and names its people. Only what was picked is written. */
export function WorkOrder({ navigation, route: { params } }: ScreenProps<typeof AppRoute.WORK_ORDER>) {
  const { form, componentId, workOrder } = params;
  const { value: stored, error, again } = useRead(() => hydrateForm(params), [params]);
  // A missing key means untouched, which differs from an emptied value: `dris: []` records that
  // the user removed them all.
  const [changes, setChanges] = useState<{
    description?: string;
    lead?: readonly [Person];
    dris?: readonly Person[];
  }>({});
  const change = (more: typeof changes) => setChanges((before) => ({ ...before, ...more }));
  // Later spreads win, so an edit hides the stored value. The defaults cover the time before the
  // read is done, when `stored` is still undefined.
  const { description = '', lead = [], dris = [] } = { ...stored, ...changes };

  const askToSave = (leave: () => void) => {
    const updateWorkOrder = () => {
      // The description is written on each save, but the people only if they were picked here. A
      // lead that merely came from the rule's `leadID` is therefore not stored as the user's
      // answer. An empty array is truthy, so removing all DRIs is saved as an empty list.
      form.updateItem(
        { componentID: componentId },
        {
          taskDesc: description,
          ...(changes.lead && { taskLead: changes.lead[0].employeeID }),
          ...(changes.dris && { taskDRIs: changes.dris.map(({ employeeID }) => employeeID) }),
        },
      );
      leave();
    };
    showAlertWithMultipleActions(text('saveworkorder'), text('prompt'), [
      { text: text('discard'), style: 'cancel', onPress: leave },
      { text: text('save'), onPress: updateWorkOrder },
    ]);
  };
  // This is undefined until the stored values are there, so an unfinished read isn't presented as
  // input. Afterwards it is the same merge that is drawn.
  useUnsavedInput(stored && { ...stored, ...changes }, { ask: askToSave });

  if (!stored)
    return (
      <Page>
        <ReadState error={error} again={again} />
      </Page>
    );
  // An empty optional list gives one line, "(optional)". An empty list that isn't optional gives
  // no lines at all.
  const namesOf = (people: readonly Person[], isOptional: boolean) =>
    people.length === 0 && isOptional ? [`(${text('optional')})`] : people.map(({ name }) => name);
  const hint = text(workOrder.explicitDescription ? 'workorderrequireddescription' : 'workorderdescription');
  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <Text {...testProps('WorkOrderTaskLabel')} style={[globalSS.fs4, globalSS.fw_bold]}>
            {text('newtask')}
          </Text>
          <Card style={globalSS.mt16}>
            <FormRequiredView visible={Boolean(workOrder.explicitDescription) && description === ''}>
              <Text {...testProps('WorkOrderDescription')} style={globalSS.fs3}>
                {text('description')}
              </Text>
            </FormRequiredView>
            <AnswerField
              id="WorkOrderTextInput"
              multiline
              value={description}
              placeholder={workOrder.placeholder || hint}
              onChangeText={(typed) => change({ description: typed })}
              style={[globalSS.h100, globalSS.mt8]}
            />
          </Card>
          <People
            id="Lead"
            title={text('lead')}
            names={namesOf(lead, !workOrder.showLead)}
            onPress={() =>
              navigation.navigate(AppRoute.EMPLOYEE_LIST, {
                type: 'lead',
                lead,
                // The list returns a single person for the lead, wrapped here because
                // `changes.lead` is a tuple of exactly one. The save relies on that when it takes
                // the first element.
                updateLead: (picked) => change({ lead: [picked] }),
              })
            }
          />
          <People
            id="DRI"
            title={text('dri')}
            names={namesOf(dris, true)}
            onPress={() =>
              navigation.navigate(AppRoute.EMPLOYEE_LIST, {
                type: 'dri',
                dris,
                updateDRIs: (picked) => change({ dris: picked }),
              })
            }
          />
        </PageBody>
      </ScrollViewBase>
    </Page>
  );
}
