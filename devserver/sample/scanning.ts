/*
 * Adds a scannable code for twelve assets, each part, one component and one form template, then a
 * presence of the first user at asset 0. Assets, parts, components and the template must belong to
 * the same sample, since the codes point to them.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { IdentifierType } from '@/app/constants/seededIDs';
import { unitID } from './assets';
import { parts, productID } from './inventory';
import type { Sample } from './Sample';

/** Codes on machines and shelves, and who has been where today. A machine's code is its unit number after "QR-". */
export function addScanning(sample: Sample): void {
  const { createdOn, updatedOn } = sample.stamps(-150);
  // The code is also the key, so no two things may share one.
  const add = (code: string, entityTypeID: number, entityID: string) =>
    sample.add('identifiers', code, {
      code,
      entityID,
      entityTypeID,
      identifierTypeID: IdentifierType.external,
      isPublic: false,
      lastPrintedOn: updatedOn,
      createdOn,
      updatedOn,
    });
  for (let index = 0; index < 12; index += 1) {
    add(`QR-${unitID(index)}`, EntityTypeID.assets, sample.id('assets', index));
  }
  parts.forEach(([, number], index) => add(`QR-${number}`, EntityTypeID.products, productID(sample, index)));
  // Takes the first component there is. Components must have been added before, or reading its
  // identifier throws.
  const [component] = sample.rows('components');
  add('QR-COMPONENT', EntityTypeID.components, component!.componentID!);
  add('QR-INSPECTION', EntityTypeID.FORM_TEMPLATES, sample.id('formTemplates', 'Daily inspection'));

  const user = sample.user(0);
  // Uses the real clock, so this row always dates from the moment the sample is made.
  const now = new Date().toISOString();
  sample.add('presenceActions', 0, {
    identifierID: sample.id('identifiers', `QR-${unitID(0)}`),
    presenceActionType: 1,
    presentAtEntityID: sample.id('assets', 0),
    presentAtEntityTypeID: String(EntityTypeID.assets),
    fileIDs: [],
    deleted: false,
    createdOn: now,
    updatedOn: now,
    createdByID: user.userID,
    updatedByID: user.userID,
  });
}
