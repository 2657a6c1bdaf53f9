import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { translator } from '@/app/strings/translator';

import { offerRetry, reasonOf, tellChartFailure } from './chartFailures';
import { applyProgram } from './operations';

/**
 * Runs changes of a chart, of which none is dropped. A program is applied to its assets after each; where that fails,
 * the change is stored all the same, and the alert offers to finish it.
 */
export function useChartChange(
  programID?: string,
): [change: (work?: () => Promise<unknown>) => void, busy: boolean] {
  const [running, setRunning] = useState(0);

  async function change(work?: () => Promise<unknown>): Promise<void> {
    setRunning((count) => count + 1);
    if ((await attempt('PMChart.change', () => work?.(), tellChartFailure)) && programID) {
      await attempt(
        'PMChart.applyProgram',
        () => applyProgram(programID),
        (failure) =>
          offerRetry(translator('utils.alerts.title.posterror'), reasonOf(failure), () => void change()),
      );
    }
    setRunning((count) => count - 1);
  }
  return [(work) => void change(work), running > 0];
}
