import { translator } from '@/app/strings/translator';
import { EntityTypeID } from './entityTypes';

export const POEntityRequestStatus = {
  NEW: 10,
  REJECTED: 20,
  APPROVED: 30,
} as const;

export const POEntityRequestCommentType = {
  STANDARD: 0,
  REJECTED: 1,
} as const;

export const POEntityRequestSoucre = {
  EMPLOYEE: 1,
  MIN_QTY_AUTO_GENERATED: 2,
} as const;

/** What a request can be raised for. One for maintenance work belongs to the task, though its label says work order. */
export const POREntityTypeData = [
  { seededID: EntityTypeID.JOBS, displayValue: translator('scenes.tools.purchaseorderrequests.job') },
  { seededID: EntityTypeID.TASKS, displayValue: translator('scenes.tools.purchaseorderrequests.workorder') },
  {
    seededID: EntityTypeID.EMPLOYEES,
    displayValue: translator('scenes.tools.purchaseorderrequests.employee'),
  },
  { seededID: EntityTypeID.REGIONS, displayValue: translator('scenes.tools.purchaseorderrequests.stock') },
] as const;
