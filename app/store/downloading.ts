import {
  CLEAR_DOWNLOADING,
  IS_DOWNLOADING,
  SET_DOWNLOADING_CATEGORIES,
  UPDATE_DOWNLOADING,
} from '../constants/actionTypes';

export interface DownloadCategory {
  icon: string;
  label: string;
  /** Names of the model objects that belong to it. */
  modelObject: string[];
  isDownloaded: boolean;
}

export interface Downloading {
  isDownloading: boolean;
  /** Only changes are fetched; a full download covers the tabs instead. */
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
      /** Without a name a new download begins. */
      payload: { isDelta: boolean; num: number; count: number; modelObjectName?: string | null };
    }
  | { type: typeof CLEAR_DOWNLOADING; payload?: { isDownloading?: boolean | null } }
  | { type: typeof UPDATE_DOWNLOADING; payload: { lastUpdated: unknown } }
  | { type: typeof SET_DOWNLOADING_CATEGORIES; payload: { downloadingCategoryList: DownloadCategory[] } };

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
