import {
  CLEAR_DOWNLOADING,
  IS_DOWNLOADING,
  SET_DOWNLOADING_CATEGORIES,
  UPDATE_DOWNLOADING,
} from '@/app/constants/actionTypes';

export interface DownloadCategory {
  icon: string;
  label: string;
  /** Names of the model objects that belong to it. */
  modelObject: string[];
  /** Those of them that a partial download fetches. */
  modelObjectSubset?: string[];
  isDownloaded: boolean;
}

export interface Downloading {
  isDownloading: boolean;
  /** Only changes are fetched, or all anew for somebody who has data to work with; a first download covers the tabs. */
  isDelta: boolean;
  /** Model objects completed, out of `count`. */
  num: number;
  count: number;
  /** Names of the model objects completed in this download. */
  downloadedObjects: string[];
  downloadingCategoryList: DownloadCategory[];
  /** The progress stamp of the model object under way, as the sync agent reports it. */
  lastUpdated?: unknown;
}

export type DownloadingAction =
  | {
      type: typeof IS_DOWNLOADING;
      payload: { isDelta: boolean; num: number; count: number; modelObjectName?: string | null };
    }
  | { type: typeof CLEAR_DOWNLOADING; payload?: { isDownloading?: boolean | null } }
  | { type: typeof UPDATE_DOWNLOADING; payload: { lastUpdated: unknown } }
  | { type: typeof SET_DOWNLOADING_CATEGORIES; payload: { downloadingCategoryList: DownloadCategory[] } };

/** Progress of the download. Without a name a new one begins. */
export function setDownloading(
  isDelta = false,
  num = 0,
  count = 0,
  modelObjectName?: string | null,
): DownloadingAction {
  return { type: IS_DOWNLOADING, payload: { isDelta, num, count, modelObjectName } };
}

export function setUpdateDownloading(lastUpdated: unknown): DownloadingAction {
  return { type: UPDATE_DOWNLOADING, payload: { lastUpdated } };
}

/** With true the next download follows at once, and what covers the screen stays. */
export function clearDownloading(isDownloading = false): DownloadingAction {
  return { type: CLEAR_DOWNLOADING, payload: { isDownloading } };
}

export function setDownloadingCategories(downloadingCategoryList: DownloadCategory[]): DownloadingAction {
  return { type: SET_DOWNLOADING_CATEGORIES, payload: { downloadingCategoryList } };
}

const initialState: Downloading = {
  isDownloading: false,
  isDelta: false,
  num: 0,
  count: 0,
  downloadedObjects: [],
  downloadingCategoryList: [],
};

export function downloading(state: Downloading = initialState, action: DownloadingAction): Downloading {
  switch (action.type) {
    case IS_DOWNLOADING: {
      const { isDelta, num, count, modelObjectName } = action.payload;
      const downloadedObjects = modelObjectName ? [...state.downloadedObjects, modelObjectName] : [];
      return { ...state, isDownloading: true, isDelta, num, count, downloadedObjects };
    }
    case CLEAR_DOWNLOADING:
      return {
        ...state,
        isDownloading: action.payload?.isDownloading ?? false,
        isDelta: false,
        num: 0,
        count: 0,
        lastUpdated: null,
        downloadingCategoryList: [],
      };
    case UPDATE_DOWNLOADING:
      return { ...state, lastUpdated: action.payload.lastUpdated };
    case SET_DOWNLOADING_CATEGORIES:
      return { ...state, downloadingCategoryList: action.payload.downloadingCategoryList };
    default:
      return state;
  }
}
