/*
 * Shows mileage and hours of the chosen asset and links the scanned code to it when the user
 * confirms. Linking writes the identifier, tells the optional callback and then leaves; cancelling
 * leaves without a write or a callback. Where leaving leads depends on whether the opener passed
 * onSelectedItem.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { Text } from 'react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { AppRoute, PMChartRoute, TaskRoute } from '@/app/constants/routes';
import { useAction } from '@/app/kit/hooks/useAction';
import { CardNarrow, Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { updateQrObj } from '@/app/store/qrModelStatus';
import { textsOf, translator } from '@/app/strings/translator';
import { recordPresence } from '@/app/widgets/scanner/recordPresence';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { EquipmentListParams } from './EquipmentList';
import { LinkButtons, useLinkingHeader } from './linkingParts';

declare global {
  interface RouteParams {
    /**
     * EquipmentList takes nextRoute out before it pushes this screen and adds the picked asset as
     * item.
     */
    [TaskRoute.EQUIP_ASSOC]: Omit<EquipmentListParams, 'nextRoute'> & { item: AssetRow };
  }
}

const text = textsOf('scenes.tools.equip_assoc');

/** The screens that wait for the linked asset. */
const CALLERS = [AppRoute.FORM_DETAIL, AppRoute.FORM_SUBMISSION, PMChartRoute.PM_CHARTS, TaskRoute.TASK_LIST];

const TaskDetailNameValue = ({ name, value }: { name: string; value: string | null }) => (
  <Row spaceBetween style={globalSS.pv12}>
    <Text style={globalSS.fs3}>{name}</Text>
    <Text style={[globalSS.fs3, globalSS.color_Gray700, globalSS.flex_shrink1]}>{value}</Text>
  </Row>
);

/** Asks whether a code is to be linked to this asset, and leads back to where it was scanned. */
export function EquipmentAssociation({ navigation, route }: ScreenProps<typeof TaskRoute.EQUIP_ASSOC>) {
  const { item, scanData, onSelectedItem } = route.params;
  // An empty description is replaced as well as a null one, whereas only a null or undefined
  // unitID becomes empty text. A unitID of "T12" with the description "" gives "T12 - " followed
  // by the fallback.
  const named = (withoutDescription: string) =>
    `${item.unitID ?? ''} - ${item.description || withoutDescription}`;
  useLinkingHeader(named(text('nodescription')));

  const dispatch = useAppDispatch();
  const qrModal = useAppSelector((state) => state.qrModelStatus);
  // Without a callback nobody waits for the asset, so the stack goes back to its first screen and
  // the QR modal is switched off in the store. The other fields of that state are copied over
  // unchanged.
  const leave = () => {
    if (!onSelectedItem) {
      navigation.popToTop();
      dispatch(updateQrObj({ ...qrModal, showQRModal: false }));
      return;
    }
    // Pops down to the topmost entry of the caller. With five routes open and the caller at index
    // 1, 5 - 1 - 1 = 3 screens are popped and the caller is on top. If several callers are open,
    // the order in CALLERS decides, not their depth; if none is open, nothing is popped.
    const open: string[] = navigation.getState().routes.map(({ name }) => name);
    const caller = CALLERS.find((name) => open.includes(name));
    if (caller) navigation.pop(open.length - 1 - open.lastIndexOf(caller));
  };
  // The link is awaited first: if it fails, neither the callback nor leave runs and the screen
  // stays. recordPresence is not awaited, so leaving doesn't wait for it. The callback comes
  // before leave, while this screen is still on the stack.
  const [link] = useAction('EquipmentAssociation.link', async () => {
    const id = tables.Asset.getEntityID(item);
    await tables.Identifiers.linkCode(scanData, id, EntityTypeID.assets);
    void recordPresence(scanData);
    onSelectedItem?.([{ id, name: named('noDescription'), entity: item, type: tables.Asset }]);
    leave();
  });

  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <CardNarrow>
            <TaskDetailNameValue name={text('mileage')} value={shownNumber(item.mileage ?? '')} />
            <Divider />
            <TaskDetailNameValue name={text('hours')} value={shownNumber(item.hours ?? '')} />
          </CardNarrow>
        </PageBody>
      </ScrollViewBase>
      <LinkButtons
        title={translator('scenes.tools.toolsscreen.linktoasset')}
        onLink={link}
        onCancel={leave}
      />
    </Page>
  );
}
