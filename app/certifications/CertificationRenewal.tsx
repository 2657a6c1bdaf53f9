/*
 * Collects the days, forms and files of one certification, and on submit saves the days through
 * renew and closes the window. The picked days live in state until then, whereas forms and files
 * are stored as they are added, apart from the submit. The list of forms is read again whenever
 * the tables behind it change. Submit checks the forms and the right to edit at the moment of
 * pressing, and the window closes only after a successful save.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { getCertificationTypeName } from '@/app/constants/certifications';
import { TrackEvent } from '@/app/constants/events';
import { DATE_FORMAT } from '@/app/constants/formats';
import { certificationFormSubmissionSetting } from '@/app/constants/seededIDs';
import { FormTemplateSection } from '@/app/forms/FormTemplateSection';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { DetailDateTimeSection } from '@/app/kit/dates/DetailDateTimeSection';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { textsOf, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { dayOf } from '@/KorvaneLib/Database/days';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import { getExpirationDateFromCertificationDate } from '@/KorvaneLib/Database/tables/certifications/expirationDate';
import { trackEvent } from '@/platform/analytics';
import { CertificationAttachments } from './CertificationAttachments';
import { attachForm, formInitDataOf, getSubmittedForms, renew } from './certificationForms';
import { CertificationName, CertificationTypeSection } from './CertificationTypeSection';
import { readHolder } from './holders';
import { useCanEditCertifications } from './instanceStatus';

interface CertificationRenewalProps {
  /** As it was when the window opened: the host keeps it the same. */
  certification: CertificationInstanceView;
  /** After a submit, too. */
  onClose: () => void;
}

const text = textsOf('scenes.certifications.certificationrenewal');

/** The window that certifies a holder for the first time, or again. Forms and files are kept also when it is cancelled. */
export function CertificationRenewal({ certification, onClose }: CertificationRenewalProps) {
  const { entityTypeID, entityID } = certification;
  const instanceID = certification.certificationInstanceID!;
  // Undefined until the read is done. Spreading undefined adds no props, so the section below then
  // shows just the name of the type.
  const { value: holder } = useRead(() => readHolder(entityTypeID, entityID), [entityTypeID, entityID]);
  // Taken from the certification as it was at the opening. It chooses the titles, the label of the
  // date and the tracked event.
  const isRenewal = Boolean(certification.certifiedOn);
  const canEdit = useCanEditCertifications();
  // State without a setter: the object is made once and stays the same through every render.
  const [formInitData] = useState(() => formInitDataOf(certification));
  // Pairs a day with the expiration that follows from it. Without an expiration the field for it
  // is hidden, and the submit stores null.
  const certifiedOnDay = (certified: Dayjs) => ({
    certified,
    expires: getExpirationDateFromCertificationDate(certification, certified),
  });
  // The one that the certificate shows.
  const firstIssued = dayOf(certification.originalCertifiedOn || certification.certifiedOn);
  /** Another one that was picked. */
  const [original, setOriginal] = useState<Dayjs | null>(null);
  // Both days sit in one state because they change together. Picking another certification day
  // works out the expiration anew and so drops one that was picked by hand; picking an expiration
  // leaves the certification day as it is.
  const [{ certified, expires }, setDays] = useState(() => certifiedOnDay(dayjs()));
  // The hook stands inside the dependencies, so it must run on every render like any other. A form
  // that is attached or changed elsewhere thereby shows up here without reopening the window.
  const forms = useRead(
    () => getSubmittedForms(certification),
    [certification, useChanges('CertificationInstances', 'FormSubmission', 'FormTemplate', 'User')],
  );

  // The header and the button at the bottom run this same action. The steps go from refusing to
  // checking to saving, and a rejection at any of them leaves the window open with what was
  // picked.
  const [submit] = useAction('CertificationRenewal.submit', async () => {
    // One that the office has deleted has no forms, and would ask for them for ever.
    await tables.CertificationInstancesTable.refuseIfClosed(instanceID);
    // Read afresh, because the list on screen may still be loading or lag behind a form that was
    // just attached.
    const { isComplete } = await getSubmittedForms(certification);
    const noRight = translator('utils.alerts.title.insufficientprivilage');
    // Both checks come before the return, so somebody who lacks a form and also the right gets an
    // alert for each.
    if (!isComplete)
      showAutoDismissAlert(
        translator('utils.alerts.title.missingforms'),
        translator('utils.alerts.messages.fillrequiredforms'),
      );
    if (!canEdit) showAutoDismissAlert(noRight, noRight);
    if (!isComplete || !canEdit) return;
    // While no other original day is picked, the spread adds no key at all, so the save can tell
    // "not picked" from a picked day and leaves the stored one alone.
    const saved = await renew(certification, {
      ...(original && { originalCertifiedOn: original.format(DATE_FORMAT) }),
      certifiedOn: certified.format(DATE_FORMAT),
      expiresOn: expires?.format(DATE_FORMAT) ?? null,
    });
    // Null means that the person chose to keep a newer certification. The window stays open, and
    // nothing is tracked.
    if (!saved) return;
    trackEvent(isRenewal ? TrackEvent.CERTIFICATION_RENEWED : TrackEvent.CERTIFICATION_CERTIFIED, {
      entityTypeID,
      entityID,
    });
    onClose();
  });

  // For forms that are started, edited or submitted from this window. One that was filled in
  // elsewhere goes through attachForm instead, which also writes the instance and the settings
  // onto the form.
  const attach = ({ formSubmissionID }: { formSubmissionID: string }) =>
    void attempt('CertificationRenewal.attach', () =>
      tables.CertificationInstancesTable.attachSubmittedForm(instanceID, formSubmissionID),
    );

  // The original day shows the picked one, else the stored one, else it follows the certification
  // day. With 5 January 2020 stored, picking 6 January keeps that pick, and going back to 5
  // January sets null again, so the stored text survives with its time. With nothing stored, each
  // pick is kept.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(isRenewal ? 'renewcertification' : 'addcertification')}
      formModalHeaderProps={{ labelRight: text('submit') }}
      input={[original, certified, expires]}
      onCancelPressed={onClose}
      onSavePressed={() => submit()}
      bottomContainerChildren={
        <Button
          testID="Submit Button"
          text={text('submit')}
          buttonType={ButtonTypes.SECONDARY}
          onPress={() => submit()}
        />
      }
    >
      <CertificationName name={certification.name} />
      <CertificationTypeSection entityTypeName={getCertificationTypeName(entityTypeID)} {...holder} />
      <Section>
        <CardNarrow>
          <DetailDateTimeSection
            title={text('originalcertificationdate')}
            value={original ?? firstIssued ?? certified}
            // A moment falls on different days in different zones: only another day replaces it.
            onValueChangedEvent={(day) => setOriginal(firstIssued?.isSame(day, 'day') ? null : day)}
          />
          <Divider />
          <DetailDateTimeSection
            title={text(isRenewal ? 'certificationdate' : 'datecertified')}
            value={certified}
            onValueChangedEvent={(day) => setDays(certifiedOnDay(day))}
          />
          {expires ? (
            <>
              <Divider />
              <DetailDateTimeSection
                title={text('expirationdate')}
                value={expires}
                onValueChangedEvent={(day) => setDays({ certified, expires: day })}
              />
            </>
          ) : null}
        </CardNarrow>
      </Section>
      <FormTemplateSection
        formTemplateSubmissionObjects={forms.value?.forms}
        requiredFormTemplateIDs={forms.value?.required}
        certificationInstanceID={instanceID}
        formInitData={formInitData}
        formSubmissionSetting={certificationFormSubmissionSetting}
        onFormSubmissionSelected={({ formSubmissionID }) =>
          void attempt('CertificationRenewal.attachForm', () => attachForm(instanceID, formSubmissionID!))
        }
        onFormSubmittedEvent={attach}
        onNewFormDraftCreatedEvent={attach}
        onFormEditedEvent={attach}
      />
      {forms.error ? <ReadFailure again={forms.again} /> : null}
      <CertificationAttachments certification={certification} keepsOriginals />
    </RenderSaveHeaderScrollViewPage>
  );
}
