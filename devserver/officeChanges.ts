import { lists, type ListName } from './catalogue';
import type { Company, Row } from './Company';

/** With these the office would close the row, or say who changed it. */
const KEPT = /delet|cancel|approv|submit|billed|status|active|complet|archiv|^(created|updated|modified)/i;

/** The office changes all of a row at once: each column gets what another row of the list has there. Gives the changes. */
export function changeAll(company: Company, list: ListName, id: string): Row {
  const row = company.find(list, id) ?? {};
  const others = company.rows(list);
  const changes = Object.entries(row).flatMap(([column, own]) => {
    if (column === lists[list].key || KEPT.test(column)) return [];
    const other = others.find(({ [column]: value }) => value && typeof value !== 'object' && value !== own);
    return other ? [[column, other[column]]] : [];
  });
  company.change(list, id, Object.fromEntries(changes) as Row);
  return Object.fromEntries(changes) as Row;
}
