import { translator, type TextKey } from '@/app/strings/translator';

/**
 * Thrown by a save that what is stored doesn't allow any more, as when the office has closed the row meanwhile. The
 * person reads the title and the message; nothing is at fault, so nothing is reported.
 */
export class Refusal extends Error {
  override readonly name = 'Refusal';

  constructor(
    readonly title: string,
    message: string,
  ) {
    super(message);
  }

  static of(message: TextKey, title: TextKey = 'utils.alerts.title.posterror'): Refusal {
    return new Refusal(translator(title), translator(message));
  }
}
