import type { Week } from '@/week/Week';

/** By the evening, what was typed in a form when the app ended has become a draft, or waits in a submitted one. */
export async function noFormStaysOpen({ phones }: Week): Promise<string[]> {
  const findings: string[] = [];
  for (const { app, owner } of phones) {
    const submitted = (await app.readTable('FormSubmission')).filter(({ isSubmitted }) => isSubmitted);
    const ids = submitted.map(({ formSubmissionID }) => formSubmissionID);
    for (const { id } of await app.readTable('KeptInput'))
      if (!ids.includes(id!)) findings.push(`${owner} has typed in the form ${id}`);
  }
  return findings;
}
