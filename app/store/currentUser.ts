/*
 * Holds the signed-in user's details together with what that user may see and do. The details and
 * the two sets of rights arrive as separate actions, and each leaves the others' part alone, so
 * they can come in any order. The action creators turn table rows into plain yes-or-no fields
 * before anything is dispatched, which leaves the reducer only to merge. Signing out drops
 * everything at once.
 */
import {
  LOGOUT_USER,
  SET_CURRENT_USER,
  SET_USER_PERMISSIONS,
  SET_USER_RESOURCE_GROUP_PERMISSIONS,
  UPDATE_PROFILE_IMAGE_ID,
} from '@/app/constants/actionTypes';
import { FeatureSettingsID, ResourceGroupIDs } from '@/app/constants/seededIDs';
import type { Flag } from './Row';

/** The areas of the app that the company uses on the phone. */
export interface FeaturePermissions {
  hasAccessToReliability: boolean;
  hasAccessToProduction: boolean;
  hasAccessToForms: boolean;
  hasAccessToFileManager: boolean;
  hasAccessToReports: boolean;
  hasAccessToAssets: boolean;
}

/** What the user may do with the records of each kind. */
export interface ResourceGroupPermissions {
  canCreateProductionJobs: boolean;
  canViewProducts: boolean;
  canCreateProducts: boolean;
  canUpdateProducts: boolean;
  canViewEmployees: boolean;
  canViewAssets: boolean;
  canEditCertifications: boolean;
  canCreateAssets: boolean;
  canDeleteAssets: boolean;
  canUpdateAssets: boolean;
}

/** The user's row with what is read of the employee and region. Without an employee those fields are null. */
export interface UserDetails {
  userID?: string | null;
  employeeID?: string | null;
  firstName?: string | null;
  lastName?: string | null;
  email?: string | null;
  emailVerifiedOn?: string | null;
  phoneNumber?: string | null;
  profileImageID?: string | null;
  active?: Flag;
  /** Identifiers of roles, as JSON text or already parsed. */
  employeeRoles?: string | unknown[] | null;
  nickName?: string | null;
  phone?: string | null;
  regionID?: string | null;
  regionName?: string | null;
}

export interface CurrentUser extends UserDetails {
  /** Null, as are the rights below, until the tables have been read: there are no tabs before that. */
  permissions: FeaturePermissions | null;
  UserResourceGroupPermissions: ResourceGroupPermissions | null;
}

export type CurrentUserAction =
  | { type: typeof SET_CURRENT_USER; payload: UserDetails }
  | { type: typeof SET_USER_PERMISSIONS; payload: FeaturePermissions }
  | { type: typeof SET_USER_RESOURCE_GROUP_PERMISSIONS; payload: ResourceGroupPermissions }
  | { type: typeof UPDATE_PROFILE_IMAGE_ID; payload: string }
  | { type: typeof LOGOUT_USER };

export function setCurrentUser(details: UserDetails): CurrentUserAction {
  return { type: SET_CURRENT_USER, payload: details };
}

/**
 * A feature without a row is off, and assets are on whatever the rows say.
 */
export function setCurrentUserPermissions(
  rows: readonly { featureID: string | null; enabledMobile: Flag }[],
): CurrentUserAction {
  // With a row for FORMS at 1 and one for REPORTING at 0, forms are on and reports off. Only the
  // number 1 switches a feature on; true would not.
  const isOn = (id: string) => rows.some((row) => row.featureID === id && row.enabledMobile === 1);
  return {
    type: SET_USER_PERMISSIONS,
    payload: {
      hasAccessToReliability: isOn(FeatureSettingsID.RELIABILITY),
      hasAccessToProduction: isOn(FeatureSettingsID.PRODUCTION),
      hasAccessToForms: isOn(FeatureSettingsID.FORMS),
      hasAccessToFileManager: isOn(FeatureSettingsID.FILE_MANAGER),
      hasAccessToReports: isOn(FeatureSettingsID.REPORTING),
      hasAccessToAssets: true,
    },
  };
}

/**
 * These are also the column names of the rows, which lets one look-up serve all four rights.
 */
type Right = 'create' | 'read' | 'update' | 'delete';

export function setUserResourceGroupPermissions(
  rows: readonly ({ resourceGroupID: string | null } & Record<Right, Flag>)[],
): CurrentUserAction {
  // One granting row is enough when several name the same group: if one row for Assets has update
  // 0 and another 1, canUpdateAssets is true. A group without rows grants nothing.
  const may = (right: Right, group: keyof typeof ResourceGroupIDs) =>
    rows.some((row) => row.resourceGroupID === ResourceGroupIDs[group] && row[right] === 1);
  return {
    type: SET_USER_RESOURCE_GROUP_PERMISSIONS,
    payload: {
      canCreateProductionJobs: may('create', 'ProductionJobs'),
      canViewProducts: may('read', 'Products'),
      canCreateProducts: may('create', 'Products'),
      canUpdateProducts: may('update', 'Products'),
      canViewEmployees: may('read', 'Employees'),
      canViewAssets: may('read', 'Assets'),
      canEditCertifications: may('update', 'Certifications'),
      canCreateAssets: may('create', 'Assets'),
      canDeleteAssets: may('delete', 'Assets'),
      canUpdateAssets: may('update', 'Assets'),
    },
  };
}

export function updateProfileImageIDAction(fileID: string): CurrentUserAction {
  return { type: UPDATE_PROFILE_IMAGE_ID, payload: fileID };
}

export function logoutUser(): CurrentUserAction {
  return { type: LOGOUT_USER };
}

/**
 * Null and not a set of refusals, so that rights still unread can be told from rights denied.
 */
const initialState: CurrentUser = { permissions: null, UserResourceGroupPermissions: null };

export function currentUser(state: CurrentUser = initialState, action: CurrentUserAction): CurrentUser {
  switch (action.type) {
    case SET_CURRENT_USER:
      // Fields missing from the payload keep their old values, while a null in it overwrites. The
      // result is a new object even if nothing differs, so whoever must react to real changes only
      // has to compare the contents.
      return { ...state, ...action.payload };
    case SET_USER_PERMISSIONS:
      return { ...state, permissions: action.payload };
    case SET_USER_RESOURCE_GROUP_PERMISSIONS:
      return { ...state, UserResourceGroupPermissions: action.payload };
    case UPDATE_PROFILE_IMAGE_ID:
      // Changes the picture's identifier alone, without the user's row being read again.
      return { ...state, profileImageID: action.payload };
    case LOGOUT_USER:
      // Nothing is merged here: the rights and details of one user must not remain for the next.
      return initialState;
    default:
      return state;
  }
}
