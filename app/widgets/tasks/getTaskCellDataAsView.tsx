/*
 * Draws a task's text for lists and pickers. The wording comes from the `taskCellText` helpers,
 * which read the tenant's layout; the components here only choose between plain text and HTML and
 * cut both off after two lines.
 */
import type { ReactElement } from 'react';
import { Text, View } from 'react-native';

import { HTMLSummary } from '@/app/kit/richtext/HTMLSummary';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import {
  getTaskCellDataAsText,
  getTaskCellDescriptions,
  getTaskCellSubtitle,
  type TaskCellDescription,
} from '@/KorvaneLib/Database/tables/maintenance/taskCellText';

/**
 * Taken from the helper's own signature, so the layout and task types here follow it when it
 * changes.
 */
type TaskCell = Parameters<typeof getTaskCellDataAsText>;

/**
 * A null or empty title gives no row at all, not a blank line.
 */
const Title = ({ title }: { title: string | null }) =>
  title ? (
    <View style={globalSS.flex_row}>
      <Text
        {...testProps(title)}
        numberOfLines={2}
        ellipsizeMode="tail"
        style={[globalSS.fs3, globalSS.flex_shrink1]}
      >
        {title}
      </Text>
    </View>
  ) : null;

/**
 * Only undefined means plain text. An empty HTML string still goes to `HTMLSummary`.
 */
const Description = ({ text, html }: TaskCellDescription) =>
  html === undefined ? (
    <Text {...testProps(text)} numberOfLines={2} ellipsizeMode="tail" style={globalSS.color_label_secondary}>
      {text}
    </Text>
  ) : (
    <HTMLSummary html={html} numberOfLines={2} style={globalSS.color_label_secondary} />
  );

/** What the tenant's layout shows of a task, for a row of a list. Where the asset is known, it is left out. */
export function getTaskCellDataAsView(
  layout: TaskCell[0],
  task: TaskCell[1],
  withAsset: boolean = true,
): ReactElement {
  // Computed once, so the title and the descriptions come from the same result.
  const text = getTaskCellDataAsText(layout, task, withAsset);
  return (
    <>
      <Title title={text.title} />
      {getTaskCellDescriptions(text).map((description, index) => (
        <Description key={index} {...description} />
      ))}
    </>
  );
}

/** The task's title with its number and description below, as pickers show it. */
export function getTaskCellDataForInventory(layout: TaskCell[0], task: TaskCell[1]): ReactElement {
  // Passed on without `html`, so it is drawn as plain text.
  const subtitle = getTaskCellSubtitle(layout, task);
  return (
    <>
      <Title title={getTaskCellDataAsText(layout, task).title} />
      {subtitle ? <Description text={subtitle} /> : null}
    </>
  );
}
