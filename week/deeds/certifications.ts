/*
 * Gives, renews and documents the certifications of employees. The deeds start from the page of
 * one employee, picked by the shared dice, so that two people with the same seed meet at the same
 * certification. What they read at opening is held until the save, which may come much later.
 * Renewing takes the most steps: it first fills in the forms that are asked for, then notes what
 * it expects, then stores, and corrects its expectation from what was stored.
 */
import dayjs from 'dayjs';

import { updateCertFileIDs } from '@/app/certifications/CertificationAttachments';
import { formInitDataOf, getSubmittedForms, renew } from '@/app/certifications/certificationForms';
import { getEmployeeData } from '@/app/certifications/detailPages';
import { CertificationTypesEnum } from '@/app/constants/certifications';
import { DATE_FORMAT } from '@/app/constants/formats';
import { Refusal } from '@/app/constants/refusal';
import { createPost } from '@/app/forms/engine/createPost';
import { openFormToFill } from '@/app/forms/engine/openForm';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import { getExpirationDateFromCertificationDate } from '@/KorvaneLib/Database/tables/certifications/expirationDate';
import { sql } from '@/platform/database/sql';
import type { Deeds, Hand } from './Deed';

/** The page of one of the two employees whose certifications everybody looks after. */
async function openHolder({ dice }: Hand) {
  // The fixed order and the limit keep the choice to the same two people while the names stay as
  // they are, so changes by different hands meet often.
  const employees = await tables.Employee.db.getData2<{ employeeID: string }>(
    'Employee',
    sql`SELECT employeeID FROM Employee ORDER BY lastName LIMIT 2`,
  );
  const employeeID = dice.pick(employees)?.employeeID;
  return employeeID ? { employeeID, page: await getEmployeeData(employeeID) } : undefined;
}

async function pickHeld(hand: Hand): Promise<CertificationInstanceView | undefined> {
  // No employee and an employee without certifications end alike: the pick finds nothing, and the
  // deed has nothing to do.
  const held = hand.dice.pick((await openHolder(hand))?.page.instances ?? []);
  if (held) hand.say(held.certificationTitle);
  return held;
}

/** A draft will do for each form that the certification asks for. */
async function fillInForms(certification: CertificationInstanceView): Promise<void> {
  const { required, isComplete } = await getSubmittedForms(certification);
  if (isComplete) return;
  const certificationInstanceID = certification.certificationInstanceID!;
  // One after the other, since a form can be attached only once its submission has been created
  // and has an id.
  for (const formId of required) {
    const formInitData = formInitDataOf(certification);
    const opened = await openFormToFill({ formId: formId!, certificationInstanceID, formInitData });
    // A plain error, not a `Refusal`: the person isn't merely told, the whole week fails with it,
    // unless the screen is gone by then.
    if (typeof opened === 'string') throw new Error(`The form of a certification can't be opened: ${opened}`);
    const { formSubmissionID } = await createPost(opened.form.submission, false);
    await tables.CertificationInstancesTable.attachSubmittedForm(certificationInstanceID, formSubmissionID);
  }
}

export const certifications: Deeds = {
  'gives somebody a certification': async (hand) => {
    const holder = await openHolder(hand);
    const all = await tables.CertificationsTable.getCertificationSummaries();
    const { adding } = holder?.page ?? {};
    // Without a holder there are no listed ids, so all employee certifications pass here; the
    // check for `adding` below then ends the deed.
    const missing = all.filter(
      ({ certificationID, certificationType }) =>
        certificationType === CertificationTypesEnum.EMPLOYEE.id &&
        !adding?.listedIDs.some((id) => isSameID(id, certificationID)),
    );
    const certification = hand.dice.pick(missing);
    if (!adding || !certification) return undefined;
    hand.say(certification.name!);
    return () => adding.save([{ ...certification }]);
  },

  'renews a certification': async (hand) => {
    const certification = await pickHeld(hand);
    if (!certification) return undefined;
    // From today back to four days ago. The day comes from `ownDice`, so two who renew the same
    // certification may enter different days.
    const certified = dayjs().subtract(hand.ownDice.below(5), 'day');
    const expires = getExpirationDateFromCertificationDate(certification, certified);
    const days = {
      certifiedOn: certified.format(DATE_FORMAT),
      expiresOn: expires?.format(DATE_FORMAT) ?? null,
    };
    return async () => {
      await fillInForms(certification);
      // Each call makes an entry of its own. The two days are stored together and so stay in one
      // entry; the first day and the revocation are noted apart from them.
      const enter = (values: object) =>
        hand.enter('CertificationInstances', certification.certificationInstanceID!, { ...values });
      enter(days);
      // A first certificate brings its own day, and what holds again is no longer revoked.
      const { originalCertifiedOn, certifiedOn, revokedOn } = certification;
      // Judged by the certification as it was at opening. If it has no first day but was certified
      // on 3 May, 3 May is expected; if it has neither, the newly entered day is.
      if (!originalCertifiedOn) enter({ originalCertifiedOn: certifiedOn || days.certifiedOn });
      if (revokedOn) enter({ revokedOn: null });
      const saved = await renew(certification, days);
      // Thrown as a refusal, so the person reads the message and all that this deed has noted
      // counts as not stored.
      if (!saved) throw new Refusal('', 'It stays as it was renewed meanwhile');
      // Of a certificate that came meanwhile it keeps the first day.
      if (!originalCertifiedOn) enter({ originalCertifiedOn: saved.originalCertifiedOn });
    };
  },

  'adds a paper to a certification': async (hand) => {
    const certification = await pickHeld(hand);
    if (!certification) return undefined;
    const paper = await tables.File.getNewSignatureFile('cGFwZXI=');
    return () => {
      const id = certification.certificationInstanceID!;
      // The paper got its id at opening, so the entry can name it before the certification is
      // updated.
      hand.enter('CertificationInstances', id, { fileIDs: [paper.fileID] });
      return updateCertFileIDs(id, [paper]);
    };
  },
};
