import { lookUp } from '@/platform/lookUp';

/** Two of them are input types of form questions too. */
export const VALIDATION_TYPE = {
  EMAIL: 'email',
  NUMBER: 'number',
  WEBSITE: 'website',
} as const;

const patterns: Record<string, RegExp> = {
  // What follows the address doesn't matter.
  [VALIDATION_TYPE.EMAIL]: /^[\w.+-]+@(?:[\w-]+\.)+[\w-]{2,4}/,
  [VALIDATION_TYPE.NUMBER]: /^-?(?:\d+\.\d+|\.?\d+)$/,
  // Anywhere in the text, but with a scheme or "www." in front.
  [VALIDATION_TYPE.WEBSITE]:
    /(?:https?:\/\/(?:www\.|(?!www))|www\.)(?:[a-z\d][a-z\d-]+[a-z\d]|[a-z\d]+)\.\S{2,}/i,
};

/** Whether typed text is what its field asks for. Other kinds of input take anything. */
export function validateFormItemValue(value: string, validationType: string | null | undefined): boolean {
  return lookUp(patterns, validationType ?? '')?.test(value) ?? true;
}
