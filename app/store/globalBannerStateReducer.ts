import { IS_POST_IN_PROGRESS, IS_POST_PENDING } from '@/app/constants/actionTypes';

export interface GlobalBannerState {
  /** Change records wait for upload. */
  hasPosts: boolean;
  /** When the running upload pass started (ISO-8601); null or false when none runs. */
  isPostInProgress: string | null | false;
  /** Records sent in this pass, out of `count`. Absent: the banner shows no numbers. */
  num?: number;
  count?: number;
}

export type GlobalBannerAction =
  | { type: typeof IS_POST_PENDING; payload: { hasPosts: boolean; num?: number; count?: number } }
  | { type: typeof IS_POST_IN_PROGRESS; payload: string | null };

export function setIsPendingPost(hasPosts: boolean, num?: number, count?: number): GlobalBannerAction {
  return { type: IS_POST_PENDING, payload: { hasPosts, num, count } };
}

/** The start of the running pass (ISO-8601), or null when it has ended. */
export function setIsPostInProgress(startTime: string | null): GlobalBannerAction {
  return { type: IS_POST_IN_PROGRESS, payload: startTime };
}

const initialState: GlobalBannerState = { hasPosts: false, isPostInProgress: false, num: 0, count: 0 };

export function globalBannerStateReducer(
  state: GlobalBannerState = initialState,
  action: GlobalBannerAction,
): GlobalBannerState {
  switch (action.type) {
    case IS_POST_PENDING: {
      const { hasPosts, num, count } = action.payload;
      return { ...state, hasPosts, num, count };
    }
    case IS_POST_IN_PROGRESS:
      return { ...state, isPostInProgress: action.payload };
    default:
      return state;
  }
}
