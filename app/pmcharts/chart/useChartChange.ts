import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { tables } from '@/KorvaneLib/Database/registry';

import { tellChartFailure, tellLater } from './chartFailures';

/**
 * Runs changes of a chart, of which none is dropped. It is busy until those of a program have reached the assets that
 * follow it; called without work, it only waits for that.
 */
export function useChartChange(
  programID?: string,
): [change: (work?: () => Promise<unknown>) => void, busy: boolean] {
  const [running, setRunning] = useState(0);

  async function change(work?: () => Promise<unknown>): Promise<void> {
    setRunning((count) => count + 1);
    if ((await attempt('PMChart.change', () => work?.(), tellChartFailure)) && programID)
      await attempt('PMChart.paid', () => tables.ProgramDebts.paid(programID), tellLater);
    setRunning((count) => count - 1);
  }
  return [(work) => void change(work), running > 0];
}
