/*
 * Builds the list of cards for the home screen from the user's feature permissions and employee
 * id. Each card pairs a fixed id with two translated texts and an icon. The ids are also what
 * readHomeCount switches on to find a card's figure, so a new card needs an entry in both places.
 */
import { Images, type ImageName } from '@/app/constants/images';
import type { FeaturePermissions } from '@/app/store/currentUser';
import { translator } from '@/app/strings/translator';

export const HomeItemIDs = {
  TODAY_SCHEDULE_ID: 'TSID1',
  WEEKLY_HOURS_ID: 'WHID2',
  UNFINISHED_JOBS_ID: 'UJID3',
  UNFINISHED_WORK_ORDERS_ID: 'UWOID4',
  UNFINISHED_FORMS_ID: 'UFID5',
} as const;

export type HomeItemID = (typeof HomeItemIDs)[keyof typeof HomeItemIDs];

type CardText = 'todayschedule' | 'weeklyhours' | `unfinished${'jobs' | 'workorders' | 'forms'}`;

export interface HomeItem {
  id: HomeItemID;
  title: string;
  subTitle: string;
  icon: ImageName | 'clock-time-ten-outline';
}

/** The cards of the home screen, for the work that the user does. */
export function getHomeScreenData(
  permissions: FeaturePermissions,
  employeeID: string | null | undefined,
): HomeItem[] {
  // One text key gives both strings: 'weeklyhours' leads to scenes.home.weeklyhours for the title
  // and scenes.home.stweeklyhours for the subtitle.
  const card = (id: HomeItemID, text: CardText, icon: HomeItem['icon']): HomeItem => ({
    id,
    title: translator(`scenes.home.${text}`),
    subTitle: translator(`scenes.home.st${text}`),
    icon,
  });
  const { hasAccessToProduction, hasAccessToReliability, hasAccessToForms } = permissions;
  // The order here is the order of the cards. Production and reliability need an employee id
  // besides the permission, so without one the list holds at most the forms card.
  return [
    ...(hasAccessToProduction && employeeID
      ? [
          card(HomeItemIDs.TODAY_SCHEDULE_ID, 'todayschedule', Images.CALENDER_MOTNTH),
          card(HomeItemIDs.WEEKLY_HOURS_ID, 'weeklyhours', 'clock-time-ten-outline'),
          card(HomeItemIDs.UNFINISHED_JOBS_ID, 'unfinishedjobs', Images.CHECK_CIRCLE_OUTLINE),
        ]
      : []),
    ...(hasAccessToReliability && employeeID
      ? [card(HomeItemIDs.UNFINISHED_WORK_ORDERS_ID, 'unfinishedworkorders', Images.CHECK_CIRCLE_OUTLINE)]
      : []),
    ...(hasAccessToForms
      ? [card(HomeItemIDs.UNFINISHED_FORMS_ID, 'unfinishedforms', Images.FILE_DOCUMENT_OUTLINE)]
      : []),
  ];
}
