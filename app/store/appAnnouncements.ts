/*
 * Holds the announcements and remembers which of them were dismissed. A load goes through a thunk,
 * because it has to look at the held list before replacing it; a dismissal is a plain action that
 * marks the item in place. Both match announcements by webAppNotificationID.
 */
import { SET_APP_ANNOUNCEMENT_DATA, SET_APP_ANNOUNCEMENT_DISMISS } from '@/app/constants/actionTypes';
import type { AppThunk } from './rootReducer';
import type { Flag } from './Row';

export interface Announcement {
  webAppNotificationID: string | null;
  dismissed: Flag;
  title?: string | null;
  description?: string | null;
  externalLink?: string | null;
  internalLink?: string | null;
  linkText?: string | null;
  publishDateStart?: string | null;
  publishDateEnd?: string | null;
  /** It has a page of its own, made of the fields below. */
  useModal?: Flag;
  modalHeader?: string | null;
  modalTitle?: string | null;
  modalDescription?: string | null;
  modalImageURL?: string | null;
}

export type AppAnnouncementsAction =
  | { type: typeof SET_APP_ANNOUNCEMENT_DATA; payload: Announcement[] }
  | { type: typeof SET_APP_ANNOUNCEMENT_DISMISS; payload: { item: Announcement } };

/** What the person dismissed stays so while the app runs; the tables don't know of it. */
export function setAppAnnouncementData(rows: readonly Announcement[]): AppThunk {
  return (dispatch, getState) => {
    const held = getState().appAnnouncements;
    // Only the number 1 counts as dismissed here, which is also what the reducer writes.
    const dismissed = new Set(
      held.filter((item) => item.dismissed === 1).map((item) => item.webAppNotificationID),
    );
    // The first rows go in with their own flags. Later the held list decides: with A dismissed and
    // B not, the rows A, B and C come in as 1, 0 and 0.
    const payload =
      held.length === 0
        ? [...rows]
        : rows.map((row) => ({ ...row, dismissed: dismissed.has(row.webAppNotificationID) ? 1 : 0 }));
    dispatch({ type: SET_APP_ANNOUNCEMENT_DATA, payload });
  };
}

export function setAppAnnouncementDismiss(item: Announcement): AppAnnouncementsAction {
  return { type: SET_APP_ANNOUNCEMENT_DISMISS, payload: { item } };
}

export function appAnnouncements(state: Announcement[] = [], action: AppAnnouncementsAction): Announcement[] {
  switch (action.type) {
    case SET_APP_ANNOUNCEMENT_DATA:
      return action.payload;
    case SET_APP_ANNOUNCEMENT_DISMISS: {
      const { webAppNotificationID } = action.payload.item;
      // Matches by identifier, since the item passed in may be an older object than the one held
      // now.
      return state.map((item) =>
        item.webAppNotificationID === webAppNotificationID ? { ...item, dismissed: 1 } : item,
      );
    }
    default:
      return state;
  }
}
