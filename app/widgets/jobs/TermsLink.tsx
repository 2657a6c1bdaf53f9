/*
 * Shows a button that reads the company's terms anew on each opening, and draws them in a window
 * once they have arrived.
 */
import { useState } from 'react';

import { Button } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { translator } from '@/app/strings/translator';
import { readTermsAndConditions, TermsAndConditionsScreen } from './TermsAndConditionsScreen';

/** Opens the company's terms. */
export function TermsLink() {
  // Null means closed. An empty text still opens the window, which is why the check below is
  // against null and not for truthiness.
  const [terms, setTerms] = useState<string | null>(null);
  const [open] = useAction(
    'TermsLink.open',
    async () => setTerms(await readTermsAndConditions()),
    tellReadFailure,
  );
  return (
    <>
      <Button
        text={translator('scenes.jobs.preworkauth.viewtandc')}
        showCardStyle={false}
        onPress={() => open()}
      />
      {terms === null ? null : (
        <TermsAndConditionsScreen termsNConditions={terms} onModalClose={() => setTerms(null)} />
      )}
    </>
  );
}
