import { textOf, type AnswerChange } from '@/app/forms/engine/answers';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import type { FormComponent } from '@/app/forms/engine/template';
import type { FormPick } from '@/app/forms/pickers/formsSelection';
import { linkedDataOf, tellLinkFailure } from './scanning';

/**
 * A pick is the answer at once, and none takes it back. What other forms say about it follows when it comes, and nobody
 * waits for that.
 */
export async function takePick(form: LiveForm, component: FormComponent, pick?: FormPick): Promise<void> {
  const change: AnswerChange = pick
    ? { value: pick.id, display: pick.name, entity: pick.entity, type: pick.type }
    : { value: '', display: '', entity: undefined };
  form.updateItem(component, change);
  const linked = await linkedDataOf(form, component, pick?.id ?? '');
  // The person may have picked another meanwhile.
  if (textOf(form.answers[component.componentID]?.value) !== (pick?.id ?? '')) return;
  if (linked) form.updateItems(linked.formItemChanges);
  if (form.isOpen) tellLinkFailure(linked);
}
