import type { Week } from '@/week/Week';

/**
 * By the evening, what was typed in a form when the app ended has become a draft, or waits in a submitted one. Whoever
 * leaves the app with an open form is asked, and discards it.
 */
export async function noFormStaysOpen({ phones }: Week): Promise<string[]> {
  const findings: string[] = [];
  for (const { app, owner } of phones) {
    const submitted = (await app.readTable('FormSubmission')).filter(({ isSubmitted }) => isSubmitted);
    const ids = submitted.map(({ formSubmissionID }) => formSubmissionID);
    for (const { id } of await app.readLostInput())
      if (!ids.includes(id)) findings.push(`${owner} has typed in the form ${id}`);
  }
  return findings;
}
