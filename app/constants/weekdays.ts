/** Starts the week until the tenant's setting says otherwise. */
export const DEFAULT_DAY_OF_WEEK = 'Sunday';

const day = (key: string) => ({ seededID: key, displayValue: key });

/** Labels are translation keys. */
export const days: readonly { readonly seededID: string; readonly displayValue: string }[] = [
  day('scenes.jobs.jobbuilder.monday'),
  day('scenes.jobs.jobbuilder.tuesday'),
  day('scenes.jobs.jobbuilder.wednesday'),
  day('scenes.jobs.jobbuilder.thursday'),
  day('scenes.jobs.jobbuilder.friday'),
  day('scenes.jobs.jobbuilder.saturday'),
  day('scenes.jobs.jobbuilder.sunday'),
];
