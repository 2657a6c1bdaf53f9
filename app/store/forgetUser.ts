import {
  setTimerConfigurationModalHelper,
  TimerConfigurationModalHelper,
} from '@/app/constants/timerConfiguration';
import type { AppThunk } from './rootReducer';

export const FORGET_USER = 'FORGET_USER';

export interface ForgetUserAction {
  type: typeof FORGET_USER;
}

/**
 * Puts everything that the store holds of one user or tenant back to its initial state. Dispatched before the session
 * of another one is published, or the new user would see the last one's announcements, settings and drafts.
 */
export function forgetUser(): AppThunk {
  return (dispatch) => {
    setTimerConfigurationModalHelper(new TimerConfigurationModalHelper());
    dispatch({ type: FORGET_USER });
  };
}
