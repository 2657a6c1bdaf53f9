/*
 * Hands the thing picked for a question to takeAnswer as its answer, or a blank answer when there
 * is no pick.
 */
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import type { FormComponent } from '@/app/forms/engine/template';
import type { FormPick } from '@/app/forms/pickers/formsSelection';
import { takeAnswer } from './scanning';

/**
 * Without a pick, value and display become empty strings, entity is undefined and no type key is
 * passed at all.
 */
export const takePick = (form: LiveForm, component: FormComponent, pick?: FormPick): Promise<void> =>
  takeAnswer(
    form,
    component,
    pick
      ? { value: pick.id, display: pick.name, entity: pick.entity, type: pick.type }
      : { value: '', display: '', entity: undefined },
  );
