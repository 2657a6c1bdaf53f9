import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { translator } from '@/app/strings/translator';
import { trackFailure } from '@/platform/analytics';
import { rescueLostPhotos } from '@/platform/pickers/lostPhotos';

/** For the start of the app, which the phone may have ended behind the camera. */
export async function tellRescuedPhotos(): Promise<void> {
  try {
    if (!(await rescueLostPhotos())) return;
    showAutoDismissAlert(
      translator('utils.alerts.title.attachphotoerror'),
      translator('utils.alerts.messages.photorescued'),
    );
  } catch (failure) {
    trackFailure(TrackEvent.ACTION_ERROR, 'tellRescuedPhotos', failure);
  }
}
