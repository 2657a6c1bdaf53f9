/*
 * Draws a row of the forms browser with up to two press areas: the name, which opens the folder or
 * template, and a badge, which leads to its drafts. The areas stand side by side, not one within
 * the other, so a tap on the badge doesn't open the template too. The row keeps no state and
 * leaves both actions to its caller.
 */
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

interface FormCellProps {
  title: string;
  isFolder: boolean;
  /**
   * Zero hides the badge. `FormList` gives zero for folders, and for templates while a form is
   * being picked.
   */
  draftCount: number;
  onPress: () => void;
  onDraftPress: () => void;
}

/** A folder, or a template with the number of its drafts. */
export const FormCell = memoRow(({ title, isFolder, draftCount, onPress, onDraftPress }: FormCellProps) => {
  const drafts = translator('components.cells.formcell.draft', { count: draftCount });
  return (
    <Row style={globalSS.bg_color_primary}>
      <Pressable {...testProps(title)} onPress={preventDoubleTap(onPress)} style={styles.name}>
        {isFolder ? <Icon name={Images.FOLDER} /> : null}
        <Text style={[globalSS.fs3, globalSS.flex_shrink1]}>{title}</Text>
      </Pressable>
      {draftCount > 0 ? (
        <Pressable
          {...testProps(`${title}-drafts_badge`)}
          accessibilityValue={{ text: drafts }}
          onPress={onDraftPress}
          style={globalSS.ph16}
        >
          <TextBadge text={drafts} />
        </Pressable>
      ) : null}
    </Row>
  );
});

/**
 * The name takes all the width that the badge leaves.
 */
const styles = StyleSheet.create({
  name: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
});
