import { showAutoDismissAlert } from '@/app/constants/alerts';
import { DropDownSource, type FormComponent } from '@/app/forms/engine/template';
import { listSourceOf, type FormPick } from '@/app/forms/pickers/formsSelection';
import { textsOf } from '@/app/strings/translator';
import { getEtityDetailsFromScanCode } from '@/app/widgets/scanner/getEtityDetailsFromScanCode';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import { vinIn } from './scanning';

const text = textsOf('scenes.forms.formdropdown');

function refuse(why: 'noassociation' | 'novinassociation'): null {
  showAutoDismissAlert(text('qrscan'), text(why));
  return null;
}

const pickOf = (asset: AssetRow): FormPick => ({
  id: asset.assetID!,
  name: `${asset.unitID ?? ''} - ${asset.description ?? ''}`,
  entity: asset,
  type: tables.Asset,
});

/** Whether a scan can answer the question: only assets have codes. Otherwise the person is told. */
export function takesScans(component: FormComponent): boolean {
  const isOfAssets = (listSourceOf(component).source || component.valueType) === DropDownSource.ASSETS;
  if (!isOfAssets) refuse('noassociation');
  return isOfAssets;
}

/** The asset behind a scanned code, by its VIN first where the question asks for one. Without one the person is told. */
export async function scannedAsset(component: FormComponent, code: string): Promise<FormPick | null> {
  if (component.vinScan) {
    const vin = vinIn(code);
    if (!vin) return null;
    const filter = new Filter('vin', vin).and([new Filter('deleted', 0)]);
    const asset = await DatabaseBase.getFilteredItem<AssetRow>({ table: tables.Asset, filter });
    if (asset) return pickOf(asset);
  }
  const found = await getEtityDetailsFromScanCode(code);
  if (!found) return refuse('novinassociation');
  return found.type === 'Asset' && found.entity ? pickOf(found.entity) : refuse('noassociation');
}
