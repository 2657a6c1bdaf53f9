/*
 * Two ready-made alerts, for required fields left empty and for a location chosen twice, whose
 * texts are looked up at each call.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';

export const tellMissingFields = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.error'),
    translator('utils.alerts.messages.requiredfieldsmissing'),
  );

export const tellDuplicateLocation = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.duplicatelocation'),
    translator('utils.alerts.messages.duplicatelocation'),
  );
