/*
 * Draws the heading of a group of tasks: an optional caption, the title and, at the right, a link
 * that completes the group. Each of the three is drawn only when its prop is truthy, so an empty
 * title leaves out the heading element but not the row, which keeps its minimum height of 40.
 */
import { StyleSheet, Text, View } from 'react-native';

import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { translator } from '@/app/strings/translator';

interface TaskSectionHeaderProps {
  title: string;
  /** Stands over the title. */
  caption?: string;
  /** Offers to complete the tasks below. */
  onComplete?: () => void;
}

export function TaskSectionHeader({ title, caption, onComplete }: TaskSectionHeaderProps) {
  // Also joined to the title for the link's accessibility label, which tells the links of several
  // sections apart: a title of 'Pump' gives 'Pump-' and then this text.
  const complete = translator('scenes.reliability.taskcompletion.headerrighttitle');
  return (
    <View style={styles.header}>
      <View style={[globalSS.flex1, globalSS.pv8]}>
        {caption ? <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{caption}</Text> : null}
        {title ? (
          <Text {...testProps(title)} role="heading" aria-level={2} style={[globalSS.fs3, globalSS.fw_bold]}>
            {title}
          </Text>
        ) : null}
      </View>
      {onComplete ? (
        <HeaderRightLink
          label={complete}
          accessibilityLabel={`${title}-${complete}`}
          onPress={preventDoubleTap(onComplete)}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    ...globalSS.bg_color_secondary,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 40,
    paddingLeft: 16,
    paddingRight: 4,
  },
});
