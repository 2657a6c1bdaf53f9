import dayjs from 'dayjs';

import { translator } from '@/app/strings/translator';

/** Today, as the language writes it. */
export const getNewDateString = (): string => dayjs().format(translator('global.datetime.compactdate'));

/** The time of day, as the language writes it. */
export const getNewTimeString = (): string => dayjs().format(translator('global.datetime.time'));
