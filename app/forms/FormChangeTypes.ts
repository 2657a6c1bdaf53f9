import type { SavedSubmission } from './engine/createPost';

/** What has become of a form when its window closes. */
export const FormChangeTypes = {
  SUBMITTED: 'submitted',
  UPDATED: 'draft_updated',
  DELETED: 'draft_deleted',
} as const;

export type FormChangeType = (typeof FormChangeTypes)[keyof typeof FormChangeTypes];

/** Gets neither when the form was left as it was. */
export type FormClosed = (change?: FormChangeType, submission?: SavedSubmission) => void;
