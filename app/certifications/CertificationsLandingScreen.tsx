/*
 * Shows one tab for each summary list and opens the details of a tapped row on the navigator
 * around it. The lists do their own reading; this screen only remembers which row was opened last.
 */
import { useState } from 'react';

import { CertificationsRoute } from '@/app/constants/routes';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { createTopTabs } from '@/app/kit/navigation/createTopTabs';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { CertificationTypeList } from './CertificationTypeList';
import { type Summary, summaryLists } from './summaryLists';

declare global {
  interface RouteParams {
    [CertificationsRoute.LANDING]: undefined;
  }
}

const { Navigator, Screen } = createTopTabs();

export function CertificationsLandingScreen({ navigation }: ScreenProps<typeof CertificationsRoute.LANDING>) {
  // Kept above the tabs and passed to all of them, so opening a row in one tab takes the mark from
  // a row in another.
  const [openedID, setOpenedID] = useState<string>();
  // Two quick taps would otherwise push the details twice. The type comes from the tab, as the row
  // itself is not asked for it.
  const open = preventDoubleTap(
    (certificationType: string, { certificationCellID, certificationData }: Summary) => {
      setOpenedID(certificationCellID);
      navigation.push(CertificationsRoute.CERTIFICATION_DETAILS, { certificationType, certificationData });
    },
  );
  return (
    // A tab reads when it is first opened.
    <Navigator screenOptions={{ lazy: true }}>
      {summaryLists.map((list) => (
        <Screen key={list.certificationType} name={list.certificationType}>
          {() => (
            <CertificationTypeList
              list={list}
              selectedID={openedID}
              onClickEvent={(row) => open(list.certificationType, row)}
            />
          )}
        </Screen>
      ))}
    </Navigator>
  );
}
