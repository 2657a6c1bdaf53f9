/*
 * Lists the sections of a form with their progress and lets the person jump to one. The live form
 * arrives in the route params, and progress is worked out from its current state as a cell
 * renders. A tap hands the section to the opener's callback and then goes back, so the choice
 * travels through that callback and not through navigation.
 */
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import type { AppRoute } from '@/app/constants/routes';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import { Condition, type FormSection } from '@/app/forms/engine/template';
import { formItemFilledOut } from '@/app/forms/engine/validateForm';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

interface SectionsListParams {
  form: LiveForm;
  updateSection: (section: FormSection) => void;
  /** What a submit has just refused. Not all of it is unanswered, and the person must find it. */
  failing?: readonly string[];
}

declare global {
  interface RouteParams {
    [AppRoute.SECTIONS]: SectionsListParams;
  }
}

/**
 * Whether required questions are open for the person at work, and how many questions are answered. The count leaves out
 * questions that only certain people see.
 */
function progressOf({ components }: FormSection, form: LiveForm) {
  // Components without a state or not visible now are dropped here, so a hidden required question
  // neither marks the section as open nor counts in its total.
  const questions = components.flatMap((component) => {
    const state = form.stateOf(component);
    return state?.visible ? { component, state, isAnswered: formItemFilledOut(state.answer) } : [];
  });
  // Only the count leaves these out. The required check below still runs over all visible
  // questions, so a section can read 4 of 4 and yet be marked as required because of a fifth
  // question shown to certain people.
  const counted = questions.filter(({ component }) => component.visible?.condition !== Condition.USERS);
  return {
    hasReqComponents: questions.some(({ state, isAnswered }) => state.required && !isAnswered),
    answered: counted.filter(({ isAnswered }) => isAnswered).length,
    visible: counted.length,
  };
}

interface SectionCellProps extends Omit<SectionsListParams, 'updateSection'> {
  section: FormSection;
  onPress: () => void;
}

function SectionCell({ section, form, failing = [], onPress }: SectionCellProps) {
  const name = section.name ?? '';
  const { hasReqComponents, answered, visible } = progressOf(section, form);
  // A refused answer may be filled in and still be wrong, so the required check alone would miss
  // it. Failing components that have since become hidden are ignored, as the person could not find
  // them in the section.
  const isOpen =
    hasReqComponents ||
    section.components.some(
      (component) => failing.includes(component.componentID) && form.stateOf(component)?.visible,
    );
  const count = `${answered} / ${visible}`;
  // The tick depends on the count alone: 3 of 5 shows the text, 5 of 5 the tick, and so does 0 of
  // 0 in a section with nothing to count.
  const status =
    answered === visible ? (
      <Icon
        name={Images.CHECK}
        size={24}
        color={globalStyles.colorSuccess}
        accessibilityLabel={`${name}-CompletedIcon`}
      />
    ) : (
      <Text {...testProps(`${name}-StatusText`)} style={[globalSS.fs3, globalSS.color_Gray700, globalSS.ml8]}>
        {count}
      </Text>
    );
  // The label joins name, count and the required note for screen readers; an empty name or a false
  // isOpen is filtered out, so no stray comma is read.
  return (
    <Pressable
      aria-label={[name, count, isOpen && translator('scenes.forms.formdropdown.required')]
        .filter(Boolean)
        .join(', ')}
      onPress={preventDoubleTap(onPress)}
      style={[globalSS.bg_color_primary, globalSS.p16]}
    >
      <DetailSectionLabel title={name} isReq={isOpen} rightView={status} />
    </Pressable>
  );
}

/** The table of contents of a form in pages. */
export function SectionsList({ navigation, route }: ScreenProps<typeof AppRoute.SECTIONS>) {
  // Splits off the callback, so that what remains, the form and the failing IDs, can be spread
  // into the cells.
  const { updateSection, ...shown } = route.params;
  const newSectionSelected = (section: FormSection) => {
    updateSection(section);
    navigation.goBack();
  };
  return (
    <View {...testProps('page')} style={globalSS.flex1}>
      <Page>
        <FlatListBase
          data={shown.form.allSections}
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item }) => (
            <SectionCell {...shown} section={item} onPress={() => newSectionSelected(item)} />
          )}
          ItemSeparatorComponent={Divider}
        />
      </Page>
    </View>
  );
}
