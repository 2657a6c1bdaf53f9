/*
 * Works out which forms a certification asks for, and stores renewals and the links between forms
 * and certifications. Saving a renewal does not look at the forms: the caller has to read
 * isComplete first, as the renewal window does. Where somebody else was quicker, saving turns into
 * a question to the person and may start over.
 */
import { CertificationTypesEnum } from '@/app/constants/certifications';
import { FormComponentType } from '@/app/constants/formQuestions';
import { certificationFormSubmissionSetting } from '@/app/constants/seededIDs';
import type { FormInitItem } from '@/app/forms/engine/initializeFormData';
import type { FormTemplateSubmissionObject } from '@/app/forms/FormTemplateCell';
import { translator } from '@/app/strings/translator';
import { idsOf, isSameID, isTrue } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import type {
  CertificationDays,
  CertificationInstanceRow,
  Certified,
} from '@/KorvaneLib/Database/tables/certifications/CertificationInstancesTable';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import { showAlert } from '@/platform/alerts';
import { holderTable } from './holders';
import { certificateDay } from './instanceStatus';

/**
 * The template travels with the submission as JSON text, and text that does not parse throws here.
 */
export const withTemplate = (formSubmission: FormSubmissionView): FormTemplateSubmissionObject => ({
  formTemplate: JSON.parse(formSubmission.FormTemplate),
  formSubmission,
});

/** What a form for this holding has answered and locked from the start. Forms ask for no job location. */
export function formInitDataOf({ certificationID, certificationType, entityID }: CertificationInstanceView): {
  items: FormInitItem[];
} {
  const { ASSET, CLIENT, EMPLOYEE } = CertificationTypesEnum;
  const item = (table: Table, value: string | null) => ({
    type: FormComponentType.DROPDOWN,
    source: table.getSourceName(),
    value,
    disableDropdown: true,
  });
  // Any other type gets the certification as its only item, and holderTable is not asked for a
  // table. An employee's holding gets two items, the certification and the employee.
  const isAskedFor = [ASSET, CLIENT, EMPLOYEE].some(({ id }) => id === certificationType);
  return {
    items: [
      item(tables.CertificationsTable, certificationID),
      ...(isAskedFor ? [item(holderTable(certificationType), entityID)] : []),
    ],
  };
}

/** The forms of the coming certification: first the templates that have none yet. A draft counts as a form. */
export async function getSubmittedForms(certification: CertificationInstanceView) {
  const { certifiedOn, requiredFormTemplateIDs, forNewRequiredFormTemplateIDs } = certification;
  const instanceID = certification.certificationInstanceID!;
  // A holding that was certified before goes by the list for renewals, one that never was by the
  // list for new ones.
  const named = idsOf(certifiedOn ? requiredFormTemplateIDs : forNewRequiredFormTemplateIDs);
  // Promise.all keeps the order, so the row at an index belongs to the ID at the same index. The
  // filter for deleted templates below relies on that.
  const [templates, submissions, namedRows] = await Promise.all([
    tables.CertificationInstancesTable.getFormTemplatesByCertificationInstance(instanceID, certifiedOn),
    tables.FormSubmission.getFormSubmissionsForCertificationInstance(instanceID),
    Promise.all(named.map((id) => tables.FormTemplate.getEntity(id))),
  ]);
  // Takes null too, as the ID of a template may be null by its type.
  const lacksForm = (id: string | null) => !submissions.some((form) => isSameID(form.formTemplateID, id));
  // Nobody could fill in a template that the office has deleted.
  const required = named.flatMap((id, index) =>
    isTrue(namedRows[index]?.deleted) ? [] : [namedRows[index]?.formTemplateID ?? id],
  );
  // Only required templates decide on completeness; others may stay without a form. With "check"
  // and a deleted "withdrawn" named, required is just "check", and one form for it completes the
  // set. When nothing is required, it is complete from the start.
  return {
    required,
    isComplete: !required.some(lacksForm),
    forms: [
      ...templates
        .filter(({ formTemplateID }) => lacksForm(formTemplateID))
        .map((formTemplate) => ({ formTemplate })),
      ...submissions.map(withTemplate),
    ],
  };
}

/** Asks before it replaces a renewal that came meanwhile. Gives null when the person leaves it at that. */
export async function renew(
  seen: Certified,
  days: CertificationDays,
): Promise<CertificationInstanceRow | null> {
  const { CertificationInstancesTable } = tables;
  // Gives nothing when the stored certification is no longer the one that was seen.
  const saved = await CertificationInstancesTable.certify(seen, days);
  if (saved) return saved;
  const newer = (await CertificationInstancesTable.getEntity(seen.certificationInstanceID))!;
  // Kept in a variable because the answer is compared by identity: the alert gives back the very
  // button that was pressed.
  const replace = { text: translator('scenes.certifications.certificationrenewal.renewcertification') };
  // Agreeing calls renew again with the newer row as the one seen, so yet another renewal in the
  // meantime leads to another question. The revocation is carried over from what was first seen,
  // so one that the person never saw is not taken for seen.
  const pressed = await showAlert({
    title: null,
    message: translator('scenes.certifications.renewedmeanwhile', {
      date: certificateDay(newer.certifiedOn),
    }),
    buttons: [{ text: translator('global.cancel'), style: 'cancel' }, replace],
    dismissable: false,
  });
  // Of a revocation it says nothing.
  return pressed === replace ? renew({ ...newer, revokedOn: seen.revokedOn }, days) : null;
}

/** Takes a form that was filled in elsewhere for the coming certification. */
export const attachForm = (certificationInstanceID: string, formSubmissionID: string): Promise<void> =>
  inTransaction(async ({ FormSubmission, CertificationInstancesTable }) => {
    // A copy, so that the shared setting itself is not handed to the table.
    const formSubmissionSettings = [...certificationFormSubmissionSetting];
    // Form and certification point at each other. Both writes use the tables of the transaction,
    // so a failure of the second undoes the first.
    await FormSubmission.changeEntity(formSubmissionID, { certificationInstanceID, formSubmissionSettings });
    await CertificationInstancesTable.attachSubmittedForm(certificationInstanceID, formSubmissionID);
  });
