import { LABOR_EQUIP, PARTS } from '@/app/constants/lineItems';
import { JobsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

export interface LineItemsAndPartsParams {
  job: JobRow;
  clientName?: string | null;
  /** The tab to open first. */
  focus?: typeof LABOR_EQUIP | typeof PARTS;
  /** Opens to pick for a service ticket, and closes when that is over. */
  showAddServiceTicketFlow?: boolean;
}

declare global {
  interface RouteParams {
    [JobsRoute.LINE_ITEMS_AND_PARTS]: LineItemsAndPartsParams;
  }
}

export const LineItemsAndParts = (_: ScreenProps<typeof JobsRoute.LINE_ITEMS_AND_PARTS>) => <ComingSoon />;
