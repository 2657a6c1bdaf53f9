/*
 * Works out positions in a form shown section by section, without changing the position it is
 * given.
 */
import type { FormSection } from '@/app/forms/engine/template';

/** Where somebody stands in a form that shows one section at a time. */
export interface PagePosition {
  sections: readonly FormSection[];
  index: number;
  firstPage: boolean;
  lastPage: boolean;
}

export function turnPage(all: readonly FormSection[], from: PagePosition, step: 1 | -1): PagePosition {
  if (all.length === 0) return from;
  const last = all.length - 1;
  // Clamped to the list: from index 2 of three sections, a step of 1 stays at 2.
  const index = Math.min(Math.max(from.index + step, 0), last);
  return {
    sections: all.slice(index, index + 1),
    index,
    firstPage: step < 0 && index === 0,
    lastPage: step > 0 && index === last,
  };
}

export function pageOf(all: readonly FormSection[], section: FormSection): PagePosition {
  // Compares by identity, so the section must be an object from this list.
  const index = all.indexOf(section);
  return { sections: [section], index, firstPage: index <= 0, lastPage: index >= all.length - 1 };
}
