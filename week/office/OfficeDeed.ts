import { lists, type ListName } from '@/devserver/catalogue';
import type { Company, Row } from '@/devserver/Company';
import type { Hand } from '@/week/deeds/Deed';

/** Something that somebody at the office does, straight in its own data. */
export type OfficeDeed = (hand: Hand, company: Company) => void;

export type OfficeDeeds = Readonly<Record<string, OfficeDeed>>;

export function changeRow({ enter }: Hand, company: Company, list: ListName, row: Row, values: Row): void {
  const id = String(row[lists[list].key]);
  enter(lists[list].table, id, values);
  company.change(list, id, { ...values, updatedOn: new Date().toISOString() });
}
