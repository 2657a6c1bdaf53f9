import { useState } from 'react';

import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { textsOf } from '@/app/strings/translator';
import type { FormLinks } from './engine/createSubmission';
import type { FormContext } from './engine/initializeFormData';
import type { FormClosed } from './FormChangeTypes';
import { FormsNavigator } from './FormsNavigator';
import { RecentList, type RecentEntry } from './RecentList';

const text = textsOf('scenes.reliability.taskdetails.addformactionsheet');

const choices = ['newform', 'chooserecent', 'cancel'] as const;

interface AddFormFlowProps extends FormLinks, FormContext {
  /** Called whichever way it ends, with what became of a new form: stop drawing it then. */
  onClose: FormClosed;
  /** Follows `onClose` when a recent form was picked. The caller links it. */
  onRecentPress: (entry: RecentEntry) => void;
}

/** "Add Form", for as long as it is drawn: asks for a new form or a recent one, and opens the list of either. */
export function AddFormFlow({ onClose, onRecentPress, ...context }: AddFormFlowProps) {
  const [choice, setChoice] = useState<(typeof choices)[number]>();
  if (choice === 'newform') return <FormsNavigator {...context} isInspection onModalClose={onClose} />;
  if (choice === 'chooserecent') {
    const picked = (entry: RecentEntry) => {
      onClose();
      onRecentPress(entry);
    };
    return <RecentList isInspection onRecentPress={picked} onRecentListModalClose={() => onClose()} />;
  }
  return (
    <ActionSheet
      title={text('title')}
      options={choices.map((name) => text(name))}
      cancelButtonIndex={choices.indexOf('cancel')}
      onPress={(index) => (choices[index] === 'cancel' ? onClose() : setChoice(choices[index]))}
    />
  );
}
