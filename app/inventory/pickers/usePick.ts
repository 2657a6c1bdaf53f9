import { useEffect, useEffectEvent, useState } from 'react';

import type { InventoryFlow } from '@/app/inventory/InventoryFlow';
import type { FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';

export interface WorkPickerProps<Item> {
  /** Without one it lists what a check-out would. */
  flow?: InventoryFlow;
  header?: FormModalHeaderProps;
  /** Of the row to mark; null for none yet. A picker that is a step on the way marks nothing, and leaves it out. */
  selectedID?: string | null;
  onSelect: (item: Item) => void;
}

/** Milliseconds for which a tick is seen before the choice is handed on. */
const TICK_TIME = 200;

/** Gives the id of the marked row, and what a tap on a row does. */
export function usePick<Item>({ selectedID, onSelect }: WorkPickerProps<Item>) {
  const [picked, setPicked] = useState<{ id: string | null | undefined; item: Item }>();
  const handOn = useEffectEvent(onSelect);
  useEffect(() => {
    if (!picked) return undefined;
    const timer = setTimeout(() => handOn(picked.item), TICK_TIME);
    return () => clearTimeout(timer);
  }, [picked]);

  const pick = (id: string | null | undefined, item: Item) =>
    selectedID === undefined ? onSelect(item) : setPicked({ id, item });
  return [picked?.id ?? selectedID, pick] as const;
}
