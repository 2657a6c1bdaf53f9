/*
 * Shows the alerts, the toast and the status windows of the kit, each opened by a button. Alerts
 * and the toast are started by plain function calls and need no state here. The saved card and the
 * working window are drawn by this component instead, each from its own flag, which showFor sets
 * and clears after two seconds.
 */
import { useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { renderModal } from '@/app/kit/windows/renderModal';
import { showToast } from '@/app/kit/windows/showToast';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { ToastCard } from '@/app/kit/windows/ToastCard';

/**
 * Two plain answers, a destructive one and a cancelling one, the first long enough to test
 * wrapping. The const assertions keep the styles as literal types; in a list declared apart from
 * the call they would widen to string.
 */
const answers = [
  { text: 'Send now, and delete them from this device' },
  { text: 'Send later' },
  { text: 'Discard', style: 'destructive' as const },
  { text: 'Cancel', style: 'cancel' as const },
];

export function Alerts() {
  const [isWorking, setIsWorking] = useState(false);
  const [isSaved, setIsSaved] = useState(false);
  // Takes the setter as an argument so that both flags can use it. The card may also be closed by
  // hand earlier; the timer then sets false once more, which changes nothing.
  const showFor = (set: (isShown: boolean) => void) => {
    set(true);
    setTimeout(() => set(false), 2000);
  };
  // Makes three calls in a row without waiting for an answer, to show what becomes of alerts
  // requested while another is open.
  const ask = () => {
    showAlertWithMultipleActions('Delete the timer?', 'Its 2 h 15 min are lost.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive' },
    ]);
    showAutoDismissAlert('This one waited', 'Alerts come one after another.');
    showAutoDismissAlert('This one, too', 'Alerts come one after another.');
  };
  return (
    <>
      <Example state="A question, then two messages">
        <Button text="Ask" onPress={ask} />
      </Example>
      <Example state="Long answers">
        <Button
          text="Ask for more"
          onPress={() => showAlertWithMultipleActions('12 edits are not sent yet', null, answers)}
        />
      </Example>
      <Example state="In passing">
        <Button text="Toast" onPress={() => showToast('The documents were shared.')} />
        <Button text="Saved" onPress={() => showFor(setIsSaved)} style={globalSS.mt10} />
        {isSaved ? (
          <ToastCard icon={Images.CHECK_CIRCLE_OUTLINE} title="Saved" onClose={() => setIsSaved(false)} />
        ) : null}
        <Button text="Work" onPress={() => showFor(setIsWorking)} style={globalSS.mt10} />
        {renderModal({ showModal: isWorking, type: null, transparent: true, padding: 0 }, StatusModal, {
          message: 'Sending...',
        })}
      </Example>
    </>
  );
}
