import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { ChartDataMissingError } from '@/KorvaneLib/Database/tables/pm/chartData';

/** Why a chart could not be changed, as the person can act on it. */
export function reasonOf(failure: unknown): string {
  if (failure instanceof ChartDataMissingError) return translator('scenes.nochartdata');
  return translator('utils.alerts.messages.savefailed');
}

export const tellChartFailure = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.posterror'), reasonOf(failure));

/** A change of a program is stored, and reaches the rest of its assets by itself. */
export const tellLater = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.syncincomplete'),
    translator('scenes.programnotapplied'),
  );

export const offerRetry = (title: string, message: string, retry: () => void): void =>
  showAlertWithMultipleActions(title, message, [
    { text: translator('global.cancel'), style: 'cancel' },
    { text: translator('utils.alerts.actions.retry'), onPress: retry },
  ]);
