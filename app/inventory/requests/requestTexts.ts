/*
 * Turns the stored values of a request into the texts and badge styles that its cards show. The
 * functions keep no state and don't call one another, so they can be used in any order. Dates are
 * judged against the clock at the time of the call, so the same request can read differently a day
 * later.
 */
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { JUST_TIME_FORMAT } from '@/app/constants/formats';
import { numberText } from '@/app/constants/numberText';
import { POEntityRequestStatus } from '@/app/constants/purchaseOrderRequests';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { type TextIn, textsOf } from '@/app/strings/translator';
import type { RequestItem, StoredRequest } from './requests';

const text = textsOf('scenes.tools.purchaseorderrequests');

export function getStatusData({
  purchaseOrderRequestStatus: status,
}: Pick<StoredRequest, 'purchaseOrderRequestStatus'>) {
  if (status === POEntityRequestStatus.APPROVED) {
    return {
      status: text('approved'),
      backgroundColor: globalSS.bg_color_success,
      textColor: globalSS.color_white,
    };
  }
  if (status === POEntityRequestStatus.REJECTED) {
    return {
      status: text('rejected'),
      backgroundColor: globalSS.bg_color_error,
      textColor: globalSS.color_white,
    };
  }
  // Whatever is neither approved nor rejected ends up here, a missing status included.
  return {
    status: text('new'),
    backgroundColor: globalSS.bg_colorGray200,
    textColor: globalSS.color_label_secondary,
  };
}

/**
 * The key type admits null because a request without an association has a null type. Such a lookup
 * simply misses, and the word stays empty.
 */
const TYPE_WORDS = new Map<number | null, TextIn<'scenes.tools.purchaseorderrequests'>>([
  [EntityTypeID.JOBS, 'job'],
  [EntityTypeID.TASKS, 'wo'],
  [EntityTypeID.REGIONS, 'region'],
  [EntityTypeID.EMPLOYEES, 'employee'],
]);

/** What a request is for: "WO #1042". Of what isn't on the device only the kind is known. */
export function getEntityNumberStr({ entityTypeID, associatedEntityData }: RequestItem): string {
  const word = TYPE_WORDS.get(entityTypeID);
  return `${word ? text(word) : ''}${numberText(associatedEntityData?.name, ' #')}`;
}

export function getDateStr({ createdOn }: Pick<StoredRequest, 'createdOn'>): string {
  // Without this, dayjs would take undefined as the current time and the request would seem to be
  // from today.
  if (!createdOn) return '';
  const created = dayjs(createdOn);
  // The days are split at local midnight and not by hours passed. At 09:00 on the 10th, 23:30 on
  // the 9th is yesterday, though less than ten hours ago, and 23:30 on the 8th gets the full date.
  const today = dayjs().startOf('day');
  const time = created.format(JUST_TIME_FORMAT);
  if (created.isAfter(today)) return `${text('today')} @ ${time}`;
  if (created.isBefore(today) && created.isAfter(today.subtract(1, 'day')))
    return `${text('yesterday')} @ ${time}`;
  return created.format('MMM DD, YYYY @ hh:mma');
}
