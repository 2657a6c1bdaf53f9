import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { ChartDataMissingError } from '@/KorvaneLib/Database/tables/pm/chartData';

/** Why a chart could not be changed, as the person can act on it. */
export const reasonOf = (failure: unknown): string =>
  translator(
    failure instanceof ChartDataMissingError ? 'scenes.nochartdata' : 'utils.alerts.messages.savefailed',
  );

export const tellChartFailure = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.posterror'), reasonOf(failure));

export const offerRetry = (title: string, message: string, retry: () => void): void =>
  showAlertWithMultipleActions(title, message, [
    { text: translator('global.cancel'), style: 'cancel' },
    { text: translator('utils.alerts.actions.retry'), onPress: retry },
  ]);
