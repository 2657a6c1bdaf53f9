import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { ChartDataMissingError } from '@/KorvaneLib/Database/tables/pm/chartData';

/** A change of a program is stored, and some of its assets are still without it. */
export class ProgramNotAppliedError extends Error {
  override readonly name = 'ProgramNotAppliedError';

  constructor(cause: unknown) {
    super(String(cause), { cause });
  }
}

/** Why a chart could not be changed, as the person can act on it. */
export function reasonOf(failure: unknown): string {
  if (failure instanceof ChartDataMissingError) return translator('scenes.nochartdata');
  if (failure instanceof ProgramNotAppliedError) return translator('scenes.programnotapplied');
  return translator('utils.alerts.messages.savefailed');
}

export const tellChartFailure = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.posterror'), reasonOf(failure));

export const offerRetry = (title: string, message: string, retry: () => void): void =>
  showAlertWithMultipleActions(title, message, [
    { text: translator('global.cancel'), style: 'cancel' },
    { text: translator('utils.alerts.actions.retry'), onPress: retry },
  ]);
