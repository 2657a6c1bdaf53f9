import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';

export const refuseNumber = (typed: string): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.invalidnumber'),
    translator('utils.alerts.messages.invaliddata', { data: typed }),
  );
