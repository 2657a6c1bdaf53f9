import type { AppRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { EquipmentListParams } from './EquipmentList';

declare global {
  interface RouteParams {
    [AppRoute.EQUIP_ASSOC]: Omit<EquipmentListParams, 'nextRoute'> & { item: AssetRow };
  }
}

export const EquipmentAssociation = (_: ScreenProps<typeof AppRoute.EQUIP_ASSOC>) => <ComingSoon />;
