import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { ChartDataMissingError } from '@/KorvaneLib/Database/tables/pm/chartData';

import { offerRetry, reasonOf } from './chartFailures';
import { newTemplateAssociation } from './operations';

/** An asset that is to follow a program. */
export interface Association {
  assetID: string;
  programID: string;
}

const causeOf = (failure: unknown): string =>
  failure instanceof Error && !(failure instanceof ChartDataMissingError)
    ? failure.message
    : reasonOf(failure);

/** Lets assets follow programs. One that fails doesn't keep it from the others, and the alert offers it again. */
export function useApplyTemplates(): [apply: (associations: readonly Association[]) => void, busy: boolean] {
  const [running, setRunning] = useState(0);

  async function apply(associations: readonly Association[]): Promise<void> {
    setRunning((count) => count + 1);
    const failed = new Map<Association, unknown>();
    let missing: unknown;
    for (const association of associations) {
      // What the first has waited for in vain, the others need as well.
      if (missing) failed.set(association, missing);
      else {
        await attempt(
          'PMChart.applyTemplate',
          () => newTemplateAssociation(association.assetID, association.programID),
          (failure) => {
            failed.set(association, failure);
            if (failure instanceof ChartDataMissingError) missing = failure;
          },
        );
      }
    }
    setRunning((count) => count - 1);
    if (failed.size === 0) return;
    const [first] = failed.values();
    offerRetry(
      'Template Error',
      `An error occurred applying template: ${causeOf(first)}`,
      () => void apply([...failed.keys()]),
    );
  }
  return [(associations) => void apply(associations), running > 0];
}
