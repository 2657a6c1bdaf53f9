/*
 * Lists certifications from one of three sides: the holders of one certification, or what one
 * asset or one employee holds. `pageOf` turns the route's parameters into a title, a read function
 * and an ID, and the read function delivers a page with a header, the instances and all that is
 * needed for adding more. The screen itself therefore has no branches by type. Adding and renewing
 * happen in windows over the list, and the list follows through the watched tables.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { CertificationTypeTabs } from '@/app/constants/certifications';
import { Images } from '@/app/constants/images';
import { CertificationsRoute } from '@/app/constants/routes';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useLasting } from '@/app/kit/windows/useLasting';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { DefaultSelectionListModal } from '@/app/widgets/pickers/DefaultSelectionListModal';
import { ASSET_DETAILS_TABLES } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import { HOLDER_TABLES } from './holders';
import { CertificationInstanceList } from './CertificationInstanceList';
import { CertificationRenewal } from './CertificationRenewal';
import { getAssetData, getCertificationData, getEmployeeData } from './detailPages';
import { useCanEditCertifications } from './instanceStatus';

export interface CertificationDetailsParams {
  /** One of `CertificationTypeTabs`; it says which of the ids counts. */
  certificationType: string;
  /**
   * Just the ID that belongs to `certificationType` is used; the others are ignored, even when
   * they are set.
   */
  certificationData: { employeeID?: string | null; assetID?: string | null; certificationID?: string | null };
}

declare global {
  interface RouteParams {
    [CertificationsRoute.CERTIFICATION_DETAILS]: CertificationDetailsParams;
  }
}

/**
 * The one place that tells the three types apart. A new type needs a case here and a read function
 * that returns a page of the same shape, as the screen uses its fields without asking for the
 * type.
 */
function pageOf({
  certificationType,
  certificationData: { certificationID, assetID, employeeID },
}: CertificationDetailsParams) {
  switch (certificationType) {
    case CertificationTypeTabs.CERTIFICATIONS:
      return { title: 'certificationdetails', read: getCertificationData, id: certificationID } as const;
    case CertificationTypeTabs.ASSETS:
      return { title: 'assetcertifications', read: getAssetData, id: assetID } as const;
    // Takes every other value as well, so an unknown type is read as an employee.
    default:
      return { title: 'employeecertifications', read: getEmployeeData, id: employeeID } as const;
  }
}

/** Who holds a certification, or which certifications an asset or an employee holds. */
export function CertificationDetailsView({
  navigation,
  route,
}: ScreenProps<typeof CertificationsRoute.CERTIFICATION_DETAILS>) {
  // `read` is one of three imported functions and so the same object on each render. It can be a
  // dependency of the read below without starting it over and over; a function made here could
  // not.
  const { title, read, id } = pageOf(route.params);
  const canEdit = useCanEditCertifications();
  // The window for adding also waits for `page`, which supplies its filters, the IDs already
  // listed and the function that saves.
  const [isAdding, setIsAdding] = useState(false);
  // The instance whose "recertify" was pressed, or null while no renewal window is open.
  const [renewing, setRenewing] = useState<CertificationInstanceView | null>(null);
  // Runs again for another type, another ID or a change in one of the tables. The asset tables are
  // among them because the header of an asset's page is built from its details.
  const { value, error, again } = useRead(
    () => read(id ?? ''),
    [
      read,
      id,
      useChanges('CertificationInstances', 'Certifications', ...HOLDER_TABLES, ...ASSET_DETAILS_TABLES),
    ],
  );
  // The header button, the list and both windows take their data from this, not from `value`.
  const page = useLasting(value);

  return (
    <Page>
      <FormModalHeader
        label={translator(`scenes.certifications.certificationdetailpages.${title}`)}
        leftView={<HeaderBack />}
        rightView={
          canEdit && page ? (
            <MenuButtonIcon
              accessibilityLabel={translator('global.add')}
              iconName={Images.PLUS}
              iconSize={25}
              menuList={page.adding.menu}
              menuItemPressed={() => setIsAdding(true)}
            />
          ) : null
        }
      />
      {page ? (
        <CertificationInstanceList
          certifications={page.instances}
          listHeaderComponent={<View style={globalSS.mb16}>{page.header}</View>}
          certificationClicked={({ certificationInstanceID }) =>
            navigation.push(CertificationsRoute.CERTIFICATION, {
              certificationInstanceID: certificationInstanceID!,
            })
          }
          recertifyClicked={setRenewing}
        />
      ) : (
        <ReadState error={error} again={again} />
      )}
      {page && isAdding ? (
        <DefaultSelectionListModal
          isMultiSelect
          entityType={page.adding.entityType}
          filters={page.adding.filters}
          readonlySelectedItemIDs={page.adding.listedIDs}
          onCancel={() => setIsAdding(false)}
          onItemsSelected={(picked) => {
            // Closed before saving starts, so the same choice can't be sent twice while the save
            // is running.
            setIsAdding(false);
            // Nothing waits for the result. New instances reach the list when the changed tables
            // cause another read.
            void attempt('CertificationDetailsView.add', () => page.adding.save(picked));
          }}
        />
      ) : null}
      {renewing ? <CertificationRenewal certification={renewing} onClose={() => setRenewing(null)} /> : null}
    </Page>
  );
}
