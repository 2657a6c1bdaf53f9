/*
 * Registers the screens that questions navigate to, such as pickers, signature, photos and
 * equipment, in whichever stack calls it with its Screen component. The result is a fragment of
 * Screen elements, so one set can be placed in several stacks. What a screen receives is typed
 * beside the screen itself: the employee, selection and section lists each add their entry to the
 * global RouteParams. The selection list goes without a header here because it draws its own, and
 * the employee list takes its title from the type in its params, so it must be opened with one.
 */
import { AppRoute } from '@/app/constants/routes';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import { EmployeeList } from '@/app/forms/pickers/EmployeeList';
import { FormsSelectionList } from '@/app/forms/pickers/FormsSelectionList';
import { ShareInternally } from '@/app/forms/pickers/ShareInternally';
import { WorkOrder } from '@/app/forms/pickers/WorkOrder';
import { FormWorkOrderScreen } from '@/app/forms/questions/FormWorkOrderView';
import type { createStack } from '@/app/kit/navigation/createStack';
import { noHeader } from '@/app/kit/navigation/stackOptions';
import { EquipmentAssociation } from '@/app/scanning/EquipmentAssociation';
import { EquipmentList } from '@/app/scanning/EquipmentList';
import { textsOf, translator } from '@/app/strings/translator';
import { AttachPhoto } from '@/app/widgets/attachments/AttachPhoto';
import { SignatureBox } from '@/app/widgets/signature/SignatureBox';
import { SectionsList } from './SectionsList';

/**
 * Looks up keys below scenes.forms, so signature.title stands for scenes.forms.signature.title.
 * The title of the section list lies outside that branch and therefore goes through translator
 * with its full key.
 */
const text = textsOf('scenes.forms');

/** The screens that a form and its questions open over themselves. */
export const questionRoutes = ({ Screen }: ReturnType<typeof createStack>) => (
  <>
    <Screen name={AppRoute.SELECTION_LIST} getComponent={() => FormsSelectionList} options={noHeader} />
    <Screen
      name={AppRoute.SIGNATURE}
      getComponent={() => SignatureBox}
      options={{ title: text('signature.title') }}
    />
    <Screen
      name={AppRoute.WORK_ORDER}
      getComponent={() => WorkOrder}
      options={{ title: text('workorder.title'), headerLeft: () => <HeaderBack id="workorderbackbutton" /> }}
    />
    <Screen
      name={AppRoute.FORM_WORK_ORDER}
      getComponent={() => FormWorkOrderScreen}
      options={{ title: text('workorder.title') }}
    />
    <Screen
      name={AppRoute.EMPLOYEE_LIST}
      getComponent={() => EmployeeList}
      options={({ route }) => ({ title: text(`workorder.${route.params.type}`) })}
    />
    <Screen name={AppRoute.ATTACH_PHOTO} getComponent={() => AttachPhoto} />
    <Screen name={AppRoute.SHARE_INTERNALLY} getComponent={() => ShareInternally} />
    <Screen
      name={AppRoute.SECTIONS}
      getComponent={() => SectionsList}
      options={{ title: translator('components.sectionslist.title') }}
    />
    <Screen name={AppRoute.EQUIPMENT} getComponent={() => EquipmentList} />
    <Screen name={AppRoute.EQUIP_ASSOC} getComponent={() => EquipmentAssociation} />
  </>
);
