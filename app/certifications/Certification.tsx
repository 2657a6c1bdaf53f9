/*
 * Shows one certification of one holder, with its status and dates, forms and attachments, and
 * lets it be certified or renewed. The route gives just an ID; `getData` reads the rest, and reads
 * it again when one of the watched tables changes. Adding files or renewing therefore hands no
 * result back to the screen: what is stored comes in with the next read. The rows of the details
 * are worked out from the certification by plain functions, apart from the markup.
 */
import { Fragment, useLayoutEffect, useState } from 'react';

import { getCertificationFrequency, getCertificationTypeName } from '@/app/constants/certifications';
import { Images } from '@/app/constants/images';
import { CertificationAddMenu } from '@/app/constants/menus';
import type { CertificationsRoute } from '@/app/constants/routes';
import { certificationFormSubmissionSetting } from '@/app/constants/seededIDs';
import { FormTemplateSection } from '@/app/forms/FormTemplateSection';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { useRead } from '@/app/kit/hooks/useRead';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { CardNarrow, Page, PageBody, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { ReadState } from '@/app/kit/lists/ReadState';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { useLasting } from '@/app/kit/windows/useLasting';
import { textsOf, translator } from '@/app/strings/translator';
import { getDocumentsOrPhotosFromPicker } from '@/app/widgets/attachments/getDocumentsFromPicker';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { idsOf, isTrue } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import { HOLDER_TABLES } from './holders';
import { CertificationAttachments, updateCertFileIDs } from './CertificationAttachments';
import { withTemplate } from './certificationForms';
import { CertificationRenewal } from './CertificationRenewal';
import { CertificationName, CertificationTypeSection } from './CertificationTypeSection';
import { readHolder } from './holders';
import {
  certificateDay,
  certifyOrRenew,
  getCertificationDaysTillExpired,
  isExpired,
  useCanEditCertifications,
} from './instanceStatus';

declare global {
  interface RouteParams {
    [CertificationsRoute.CERTIFICATION]: { certificationInstanceID: string };
  }
}

const text = textsOf('scenes.certifications.certification');

/**
 * The certification has to come first, since it holds the IDs by which the holder and the
 * submitted forms are found. Those two don't need each other and are read at the same time.
 */
async function getData(certificationInstanceID: string) {
  const [certification] =
    await tables.CertificationInstancesTable.getCertificationData(certificationInstanceID);
  // An ID without a row gives null rather than an error, and the screen then stays with
  // `ReadState`.
  if (!certification) return null;
  const [holder, submissions] = await Promise.all([
    readHolder(certification.entityTypeID, certification.entityID),
    tables.FormSubmission.getFormSubmissionsByIDs(idsOf(certification.currentSubmittedFormIDs)),
  ]);
  return { certification, holder, forms: submissions.map(withTemplate) };
}

interface DetailRow {
  /**
   * Also the React key in `Details`, so no two rows of one list may share it.
   */
  title: string;
  value: string;
  error?: boolean;
}

/**
 * The order of the checks is the order of precedence. A certification that was revoked and has
 * expired too reads as revoked, and an expiry in the past counts before `certifiedOn` is looked
 * at. One that was never certified is missing, which isn't marked as an error.
 */
function statusRow({ revokedOn, expiresOn, certifiedOn }: CertificationInstanceView): DetailRow {
  const title = text('status');
  const ofInstances = textsOf('scenes.certifications.certificationinstancestatus');
  if (revokedOn) return { title, value: ofInstances('revoked'), error: true };
  if (isExpired(expiresOn)) return { title, value: text('expired'), error: true };
  return { title, value: certifiedOn ? text('valid') : ofInstances('missing') };
}

/**
 * How many rows there are depends on the state: the status alone before the first certification,
 * three rows for one that can't be renewed, six for one that can.
 */
function detailRows(certification: CertificationInstanceView): DetailRow[] {
  const { certifiedOn, originalCertifiedOn, expiresOn, interval } = certification;
  if (!certifiedOn) return [statusRow(certification)];
  // Without an original date the present one stands in, as for a certification that has been
  // issued once.
  const rows = [
    statusRow(certification),
    { title: text('originalissuedate'), value: certificateDay(originalCertifiedOn || certifiedOn) },
  ];
  // Nothing about expiry or validity is shown here, even if the row has such values.
  if (!isTrue(certification.renewable)) {
    return [
      ...rows,
      {
        title: translator('scenes.certifications.certificationrenewal.datecertified'),
        value: certificateDay(certifiedOn),
      },
    ];
  }
  // The sign is turned for display: -12 is shown as 12 days, and 12 as -12. Undefined leaves the
  // value empty, while 0 is a real count and is shown, hence the comparison instead of a plain
  // truth test.
  const expiredDays = getCertificationDaysTillExpired(expiresOn);
  // The length of validity needs both the frequency and the interval, as in a count of 2 with the
  // name of the frequency. If either is missing, the row stays with an empty value.
  const frequency = getCertificationFrequency(certification.frequency);
  return [
    ...rows,
    { title: text('issued'), value: certificateDay(certifiedOn) },
    { title: text('expires'), value: certificateDay(expiresOn) },
    {
      title: text('expiresin'),
      value: expiredDays === undefined ? '' : `${-expiredDays} ${text('days')}`,
      error: isExpired(expiresOn),
    },
    {
      title: text('validfor'),
      value: frequency && interval ? translator(frequency.name, { count: interval }) : '',
    },
  ];
}

const Details = ({ certification }: { certification: CertificationInstanceView }) => (
  <Section>
    <SectionHeader sectionHeaderTitle={text('details')} />
    <CardNarrow>
      {detailRows(certification).map(({ title, value, error }, index) => (
        <Fragment key={title}>
          {index > 0 ? <Divider /> : null}
          <DetailSection title={title} value={{ name: value }} error={error} showDefaultValue={false} />
        </Fragment>
      ))}
    </CardNarrow>
  </Section>
);

/**
 * Needs nothing but the ID, so it can stand in the header before the certification has been read.
 * The picked files are saved at once and go to the end of the list, because no `oldID` is given.
 */
const AddAttachments = ({ instanceID }: { instanceID: string }) => (
  <MenuButtonIcon
    accessibilityLabel={translator('global.add')}
    iconName={Images.PLUS}
    iconSize={25}
    menuList={CertificationAddMenu}
    menuButtonLocation={MenuButtonLocations.BOTTOM}
    menuItemPressed={async ({ id }) => {
      const files = await getDocumentsOrPhotosFromPicker(id!);
      // A picker that returns nothing, or an empty list, must not start a transaction.
      if (files?.length) await updateCertFileIDs(instanceID, files);
    }}
  />
);

/** One certification of one holder. */
export function Certification({ navigation, route }: ScreenProps<typeof CertificationsRoute.CERTIFICATION>) {
  const { certificationInstanceID: instanceID } = route.params;
  const canEdit = useCanEditCertifications();
  // Holds the certification itself and not a flag, so the renewal window keeps the one it was
  // opened with, even if a read replaces `value` meanwhile.
  const [renewing, setRenewing] = useState<CertificationInstanceView | null>(null);
  // The tables named here have to cover what `getData` reads. A change in one that is left out
  // would not show until the screen is opened again.
  const {
    value: stored,
    error,
    again,
  } = useRead(
    () => getData(instanceID),
    [
      instanceID,
      useChanges(
        'CertificationInstances',
        'Certifications',
        'FormSubmission',
        'FormTemplate',
        ...HOLDER_TABLES,
      ),
    ],
  );
  const value = useLasting(stored);

  // A layout effect runs before the screen is painted, so the header doesn't appear without its
  // button first.
  useLayoutEffect(() => {
    navigation.setOptions({ headerRight: () => <AddAttachments instanceID={instanceID} /> });
  }, [navigation, instanceID]);

  // Covers a read that is still running, one that failed and one that found no row. Below this
  // point all three parts of `value` are there.
  if (!value)
    return (
      <Page>
        <ReadState value={value} error={error} again={again} isEmpty={false} />
      </Page>
    );
  const { certification, holder, forms } = value;
  // The button at the bottom is for those who may edit. A first certification is offered whether
  // or not it can be renewed; once `certifiedOn` is set, just the renewable ones keep the button.
  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <CertificationName name={certification.name} />
          <CertificationTypeSection
            entityTypeName={getCertificationTypeName(certification.entityTypeID)}
            {...holder}
          />
          <Details certification={certification} />
          <FormTemplateSection
            formTemplateSubmissionObjects={forms}
            certificationInstanceID={instanceID}
            showAddFormButton={false}
            formSubmissionSetting={certificationFormSubmissionSetting}
          />
          <CertificationAttachments certification={certification} />
        </PageBody>
      </ScrollViewBase>
      {canEdit && (!certification.certifiedOn || isTrue(certification.renewable)) ? (
        <BottomContainer>
          <Button
            text={certifyOrRenew(certification)}
            buttonType={ButtonTypes.SECONDARY}
            onPress={() => setRenewing(certification)}
          />
        </BottomContainer>
      ) : null}
      {renewing ? <CertificationRenewal certification={renewing} onClose={() => setRenewing(null)} /> : null}
    </Page>
  );
}
