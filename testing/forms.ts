import type { FormComponent, FormSettings } from '@/app/forms/engine/template';
import { tables } from '@/KorvaneLib/Database/registry';

export const always = { condition: 'Always' };

export const when = (questionID: string, selectedCondition: string | undefined, match: object = {}) => ({
  condition: 'When',
  questionID,
  selectedCondition,
  ...match,
});

/** A question that is known by its text. */
export const ask = (componentID: string, type: string, own: Partial<FormComponent> = {}): FormComponent => ({
  componentID,
  question: componentID,
  type,
  ...own,
});

export const choices = (...values: string[]) => values.map((value) => ({ value, display: value }));

/** Stores the template "check", with a section for each list of questions. */
export const storeTemplate = (pages: FormComponent[][], settings: FormSettings = {}) =>
  tables.FormTemplate.saveData([
    {
      formTemplateID: 'check',
      name: 'Check',
      title: 'Check',
      formSections: JSON.stringify(
        pages.map((components, page) => ({ name: `Page ${page + 1}`, components })),
      ),
      formSettings: JSON.stringify(settings),
    },
  ]);
