import { translator } from '@/app/strings/translator';

const twoDigits = (part: number): string => (part > 0 ? String(part).padStart(2, '0') : '00');

function partsOf(seconds: number | string) {
  const all = Number(seconds);
  return {
    hours: Math.floor(all / 3600),
    minutes: Math.floor((all % 3600) / 60),
    seconds: Math.floor((all % 3600) % 60),
  };
}

/** Hours, minutes and seconds, as a running clock shows them. Nothing below zero. */
export function secondsToHms(duration: number | string): string {
  const { hours, minutes, seconds } = partsOf(duration);
  return [hours, minutes, seconds].map(twoDigits).join(':');
}

/** Hours and minutes. Rounding up counts a minute that has begun. */
export function secondsToHm(duration: number | string, roundUp: boolean, withUnits = false): string {
  const parts = partsOf(duration);
  const minutes = parts.minutes + (roundUp && parts.seconds > 0 ? 1 : 0);
  const [hh, mm] = [parts.hours + (minutes === 60 ? 1 : 0), minutes % 60].map(twoDigits);
  if (!withUnits) return `${hh}:${mm}`;
  const unit = (name: 'hour' | 'minute') => translator(`global.datetime.${name}timerabbreviation`);
  return `${hh} ${unit('hour')} ${mm} ${unit('minute')}`;
}
