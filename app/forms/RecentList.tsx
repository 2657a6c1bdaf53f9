/*
 * Shows recent forms in two tabs, drafts and submissions, for two kinds of caller: a route on the
 * stack, and a component that wants one form picked. `RecentList` tells them apart by whether the
 * props have a `route`. Both ways draw the same `Tabs` around `RecentForms`. The route passes its
 * params on as they are, while the picker passes `onPick`, which makes the lists hand over a form
 * instead of opening it.
 */
import { useLayoutEffect } from 'react';
import { View } from 'react-native';

import type { AppRoute } from '@/app/constants/routes';
import { createTopTabs } from '@/app/kit/navigation/createTopTabs';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { textsOf } from '@/app/strings/translator';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import { RecentForms, type RecentFormsProps } from './browser/RecentForms';

/**
 * Undefined when the route is pushed without params, as the forms tab does. Spreading that adds no
 * props, so `onlyOwn` falls back to false in `RecentForms`.
 */
type RecentListParams = Pick<RecentFormsProps, 'asset' | 'onlyOwn'> | undefined;

declare global {
  interface RouteParams {
    [AppRoute.RECENT_LIST]: RecentListParams;
  }
}

type RecentScreenProps = ScreenProps<typeof AppRoute.RECENT_LIST>;

/** A recent form that was picked. */
export interface RecentEntry {
  /** Its template. */
  formId: string;
  formSubmissionID: string;
  formSubmission: FormSubmissionView;
  isSubmitted: FormSubmissionView['isSubmitted'];
}

export interface RecentPickerProps {
  isInspection?: true;
  onRecentPress: (entry: RecentEntry) => void;
  /** Left without a pick. */
  onRecentListModalClose: () => void;
}

const text = textsOf('scenes.forms.recentlist');

const { Navigator, Screen } = createTopTabs();

/**
 * Leaves `isSubmitted` out of its props because each tab sets its own. The screens are render
 * functions, so that the list's props reach them directly rather than through route params.
 */
const Tabs = (list: Omit<RecentFormsProps, 'isSubmitted'>) => (
  <View {...testProps('page')} style={globalSS.flex1}>
    <Navigator screenOptions={{ swipeEnabled: false, lazy: true }}>
      <Screen name={text('drafts')} options={{ tabBarButtonTestID: 'drafttab' }}>
        {() => <RecentForms {...list} isSubmitted={false} />}
      </Screen>
      <Screen name={text('submissions')} options={{ tabBarButtonTestID: 'submissiontab' }}>
        {() => <RecentForms {...list} isSubmitted />}
      </Screen>
    </Navigator>
  </View>
);

function RecentScreen({ navigation, route }: RecentScreenProps) {
  // A layout effect sets the header before the screen is painted, so no other title flashes up
  // first.
  useLayoutEffect(
    () => navigation.setOptions({ title: text('title'), headerLeft: () => <HeaderBack /> }),
    [navigation],
  );
  return <Tabs {...route.params} />;
}

function RecentPicker({ onRecentPress, onRecentListModalClose }: RecentPickerProps) {
  // A pick doesn't call `onRecentListModalClose`. The window stays until the caller stops drawing
  // it.
  const onRecentCellPress = (formSubmission: FormSubmissionView) =>
    onRecentPress({
      formId: formSubmission.formTemplateID!,
      formSubmissionID: formSubmission.formSubmissionID!,
      formSubmission,
      isSubmitted: formSubmission.isSubmitted,
    });
  return (
    <StackWindow onClose={onRecentListModalClose}>
      <FormModalHeader
        label={text('title')}
        labelLeft={text('cancel')}
        isLeftEnabled
        onCancel={onRecentListModalClose}
      />
      <Tabs onPick={onRecentCellPress} />
    </StackWindow>
  );
}

/**
 * The forms of the last month. As a route it opens them. Given `onRecentPress` it picks one that belongs to nothing
 * yet, in a window of its own for as long as it is drawn.
 */
export const RecentList = (props: RecentPickerProps | RecentScreenProps) =>
  'route' in props ? <RecentScreen {...props} /> : <RecentPicker {...props} />;
