import type { AppRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';

export interface EquipmentListParams {
  nextRoute: typeof AppRoute.EQUIP_ASSOC;
  scanData: string;
  /** Gets the asset that the code was linked to. */
  onSelectedItem?: (picks: { id: string; name: string; entity: AnyRow; type: Table }[]) => void;
}

declare global {
  interface RouteParams {
    [AppRoute.EQUIPMENT]: EquipmentListParams;
  }
}

export const EquipmentList = (_: ScreenProps<typeof AppRoute.EQUIPMENT>) => <ComingSoon />;
