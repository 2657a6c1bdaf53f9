import { AppRoute, type TabRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { FormList, PickerContext, type NewFormPicker } from './browser/FormList';
import { RecentList } from './RecentList';

declare global {
  interface RouteParams {
    [TabRoute.FORMS]: undefined;
  }
}

const { Navigator, Screen } = createStack();

/**
 * The templates by folder. As a tab it leads to drafts and recent forms too. Given `onModalClose` it begins a form for
 * its caller, in a window of its own for as long as it is drawn.
 */
export function FormsNavigator(props: NewFormPicker | ScreenProps<typeof TabRoute.FORMS>) {
  const stack = (
    <Navigator screenOptions={stackOptions}>
      <Screen name={AppRoute.FORMS} getComponent={() => FormList} />
      <Screen name={AppRoute.RECENT_LIST} getComponent={() => RecentList} />
    </Navigator>
  );
  if ('route' in props) return stack;
  return (
    <StackWindow onClose={() => props.onModalClose()}>
      <PickerContext value={props}>{stack}</PickerContext>
    </StackWindow>
  );
}
