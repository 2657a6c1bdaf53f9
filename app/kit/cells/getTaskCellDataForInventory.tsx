/*
 * Builds the text lines for a task in compact lists, leaving out those that would be empty.
 */
import { Text } from 'react-native';

import { getTaskCellDataAsTextByTask } from '../../../KorvaneLib/Database/tables/maintenance/taskCellText';
import type { TaskView } from '../../../KorvaneLib/Database/tables/maintenance/taskView';
import type { TaskCellLayout } from '../../store/taskCellLayout';
import { globalSS } from '../tokens/globalSS';
import { testProps } from '../tokens/testProps';

/** A task in pickers and inventory lists: its title as the tenant lays it out, and its number. */
export function getTaskCellDataForInventory(layout: TaskCellLayout, task: TaskView) {
  // The layout decides what the title is made of. Both values can be missing, and they are checked
  // in different ways below.
  const { title, taskExternalMessagingID: number } = getTaskCellDataAsTextByTask(layout, task);
  // An empty title is dropped by a plain truth test. The number is dropped only when null,
  // undefined or empty text, so a task numbered 0 still shows its 0.
  return (
    <>
      {title ? (
        <Text {...testProps(title)} numberOfLines={2} style={globalSS.fs3}>
          {title}
        </Text>
      ) : null}
      {(number ?? '') === '' ? null : (
        <Text {...testProps(String(number))} style={[globalSS.fs2point5, globalSS.color_label_secondary]}>
          {number}
        </Text>
      )}
    </>
  );
}
