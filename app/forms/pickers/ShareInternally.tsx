/*
 * Lets the user pick employees and roles and asks the server to send them the PDF of one form.
 * Each row opens the selection list with its current picks, and the list's callback puts the new
 * ones into `picked`. The header button runs `share`, which reads that state, calls the server and
 * then goes back. On a failure the screen stays open with its picks, so the user can press the
 * button again.
 */
import { useLayoutEffect, useState } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { AppRoute } from '@/app/constants/routes';
import { Type } from '@/app/constants/serviceCodes';
import { useAction } from '@/app/kit/hooks/useAction';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { renderModal } from '@/app/kit/windows/renderModal';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { textsOf } from '@/app/strings/translator';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { Console } from '@/KorvaneLib/bridges/Console';
import Korvane from '@/KorvaneLib/server/Korvane';
import type { FormPick } from './formsSelection';

declare global {
  interface RouteParams {
    [AppRoute.SHARE_INTERNALLY]: { formSubmissionID: string };
  }
}

const text = textsOf('scenes.forms.shareinternally');

/**
 * The keys double as text keys and as keys of `picked`. Since `values` is a string and not an
 * array, the list's query adds no condition on the field.
 */
const lists = {
  employees: { source: 'Employees', filter: { field: 'employeeID', values: 'all' } },
  roles: { source: 'EmployeeRoles', filter: { field: 'employeeRoleID', values: 'all' } },
};

const tell = (title: string, message = '') =>
  showAlertWithMultipleActions(title, message, [{ text: text('ok') }]);

function tellFailure(failure: unknown): void {
  Console.debug(`ERROR ${String(failure)}`);
  tell(text('error'), text('prompt'));
}

/**
 * No pick gives "(optional)" in the user's language, one pick gives its name, and two or more give
 * the first name with dots, as in "Ann Lee, ...".
 */
function summaryOf([first, second]: readonly FormPick[]): string {
  if (!first) return `(${text('optional')})`;
  return second ? `${first.name}, ...` : first.name;
}

/** Asks the server to send a form's PDF to people and roles of the company. */
export function ShareInternally({ navigation, route }: ScreenProps<typeof AppRoute.SHARE_INTERNALLY>) {
  const [picked, setPicked] = useState<Record<keyof typeof lists, readonly FormPick[]>>({
    employees: [],
    roles: [],
  });
  const [share, isSending] = useAction(
    'ShareInternally.share',
    async () => {
      // One pick in either list is enough. With none, the return skips both the server call and
      // the step back.
      if (picked.employees.length + picked.roles.length === 0) return tell(text('warning'));
      await Korvane.sharePDF(
        [{ type: Type.Form, order: 0, pdfObject: route.params.formSubmissionID }],
        picked.employees.map(({ id, name }) => ({ display: name, employeeID: id })),
        picked.roles.map(({ id }) => id),
      );
      navigation.goBack();
    },
    tellFailure,
  );
  // The header lives outside this component's own output, so it has to be handed the current
  // `share`. With an outdated one, the button would send earlier picks.
  useLayoutEffect(() => {
    const headerRight = () => (
      <HeaderRightLink label={text('share')} accessibilityLabel="header-share" onPress={share} />
    );
    navigation.setOptions({ title: text('share'), headerRight });
  }, [navigation, share]);

  const row = (list: keyof typeof lists) => {
    const pick = () =>
      navigation.navigate(AppRoute.SELECTION_LIST, {
        question: { dropdown: lists[list] },
        selectedItems: picked[list],
        isMultiSelect: true,
        // Merging into the latest state keeps the other list: picking roles leaves the employees
        // as they were.
        onSelectedItem: (picks) => setPicked((before) => ({ ...before, [list]: picks })),
      });
    return <SimpleSelectorCell text={text(list)} value={summaryOf(picked[list])} hasLink onPress={pick} />;
  };
  return (
    <Page>
      {row('employees')}
      <Divider />
      {row('roles')}
      {renderModal({ showModal: isSending, type: null, transparent: true, padding: 0 }, StatusModal, {
        message: text('sending'),
      })}
    </Page>
  );
}
