import type { MenuEntry } from '@/app/constants/menus';

/** An entry as its menu shows it: one of a submenu that is open in place knows its parent. */
export type MenuRow<Entry extends MenuEntry = MenuEntry> = Entry & { child?: true; parentID?: string };

/** Whether the entries of its submenu appear below it, and not in the menu's place. */
export const unfolds = ({ submenu, collapsable }: MenuEntry): boolean => Boolean(submenu && collapsable);

/** The rows of a menu, those of open submenus right after their parents. */
export function getMenuList<Entry extends MenuEntry>(entries: readonly Entry[]): MenuRow<Entry>[] {
  return entries.flatMap((entry) => {
    const isOpen = unfolds(entry) && !entry.collapsed;
    const children = isOpen ? ((entry.submenu ?? []) as readonly Entry[]) : [];
    return [entry, ...children.map((child) => ({ ...child, child: true as const, parentID: entry.id }))];
  });
}
