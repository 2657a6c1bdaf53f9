import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { textsOf } from '@/app/strings/translator';
import type { Choice, TaskForm } from './taskForm';

// What picking an asset, a section or a region does to the rest of a task. A task's region is its own, or follows the
// asset's; the person is asked before one becomes the other.

type Change = (changes: Partial<TaskForm>) => void;

const text = textsOf('scenes.reliability.editTask');

export const shownRegion = (form: TaskForm): Choice | null =>
  form.explicitRegion ?? form.asset?.region ?? null;

export function pickAsset(form: TaskForm, asset: TaskForm['asset'], change: Change): void {
  change(asset && asset.id === form.asset?.id ? { asset } : { asset, section: null, component: null });
  if (!form.explicitRegion || !asset?.region || asset.region.id === form.explicitRegion.id) return;
  showAlertWithMultipleActions(text('prompttitle'), text('assetselectpromptmsg'), [
    { text: text('link'), onPress: () => change({ explicitRegion: null }) },
    { text: text('unlink') },
  ]);
}

export function pickSection(form: TaskForm, section: Choice | null, change: Change): void {
  change(section && section.id === form.section?.id ? { section } : { section, component: null });
}

/** In the list of all regions. */
export function pickRegion(form: TaskForm, region: Choice | null, change: Change): void {
  const apply = () => change({ explicitRegion: region });
  if (form.asset?.region && region && !form.explicitRegion) {
    showAlertWithMultipleActions(text('prompttitle'), text('regionselectpromptmsg'), [
      { text: text('unlink'), onPress: apply },
      { text: text('cancel') },
    ]);
    return;
  }
  if (form.asset?.region && !region)
    showAutoDismissAlert(text('prompttitle'), text('regiondeselectromptmsg'));
  apply();
}

/** In the row of the asset's region, over that list. */
export function pickAssetRegion(isPicked: boolean, change: Change): void {
  const follow = () => change({ explicitRegion: null });
  if (isPicked) {
    showAlertWithMultipleActions(text('prompttitle'), text('assetregionselectpromptmsg'), [
      { text: text('link'), onPress: follow },
      { text: text('cancel') },
    ]);
  } else {
    showAutoDismissAlert(text('prompttitle'), text('assetregiondeselectpromptmsg'));
    follow();
  }
}
