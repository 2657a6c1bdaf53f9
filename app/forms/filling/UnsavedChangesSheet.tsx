/*
 * Offers the ways to leave a form and reports the chosen one by name. The same list supplies the
 * labels and translates the tapped index back, so both stay in step.
 */
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { textsOf } from '@/app/strings/translator';

const text = textsOf('scenes.forms.formsdetail.actionsheet');

export type WayOut = 'discardchanges' | 'savedraft' | 'deletedraft' | 'closedraft' | 'cancel';

interface UnsavedChangesSheetProps {
  isChanged: boolean;
  isDraft: boolean;
  onChoice: (choice: WayOut) => void;
}

/**
 * Cancel must stay last, because the sheet takes the last index as its cancel button. A changed
 * draft has four ways: cancel is index 3, and 0 and 2 are destructive.
 */
function waysOut(isChanged: boolean, isDraft: boolean): WayOut[] {
  if (!isChanged) return ['deletedraft', 'closedraft', 'cancel'];
  return isDraft
    ? ['discardchanges', 'savedraft', 'deletedraft', 'cancel']
    : ['discardchanges', 'savedraft', 'cancel'];
}

/** Asks what is to become of a form that is left without being submitted. */
export function UnsavedChangesSheet({ isChanged, isDraft, onChoice }: UnsavedChangesSheetProps) {
  const ways = waysOut(isChanged, isDraft);
  return (
    <ActionSheet
      title={text('title')}
      options={ways.map((way) => text(`options.${way}`))}
      cancelButtonIndex={ways.length - 1}
      destructiveButtonIndex={[ways.indexOf('discardchanges'), ways.indexOf('deletedraft')]}
      onPress={(index) => onChoice(ways[index] ?? 'cancel')}
    />
  );
}
