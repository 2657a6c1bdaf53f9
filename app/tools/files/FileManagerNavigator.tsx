/*
 * Stacks two screens: the menu of tags and, above it, the files of the tag pressed there. The
 * second can't be opened without a menu option in its params, as even its title is read from
 * there, falling back to an empty one.
 */
import { FileManagerRoute, type TabRoute, type ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { FileManagerListView } from './FileManagerListView';
import { FileManagerScreen } from './FileManagerScreen';

declare global {
  // Both ways in are opened without params.
  interface RouteParams {
    [TabRoute.FILE_MANAGER]: undefined;
    [ToolsRoute.FILE_MANAGER_NAVIGATOR]: undefined;
  }
}

const { Navigator, Screen } = createStack();

/** The company's files by their tags. For some users it takes the place of the home screen. */
export const FileManagerNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen name={FileManagerRoute.FILE_MANAGER} getComponent={() => FileManagerScreen} />
    <Screen
      name={FileManagerRoute.FILE_MANAGER_LIST_VIEW}
      getComponent={() => FileManagerListView}
      options={({ route }) => ({ title: route.params.menuOptionItem.name ?? '' })}
    />
  </Navigator>
);
