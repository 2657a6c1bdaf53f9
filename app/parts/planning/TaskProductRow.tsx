import { useEffect, useRef } from 'react';

import { UNTIL_LEFT, usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { useTypedOver } from '@/app/kit/hooks/useTypedOver';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { refuseNumber } from '@/app/kit/inputs/refuseNumber';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { TaskProductRow as TaskProduct } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';

interface TaskProductRowProps {
  product: TaskProduct;
  /** Gives false when it couldn't be stored. */
  onQuantityChanged: (quantity: number | null) => unknown;
}

/** A part that is planned for a task, with its quantity to type. That is stored when the field or the screen is left. */
export function TaskProductRow({ product, onQuantityChanged }: TaskProductRowProps) {
  const stored = product.totalVolumeUsed ?? null;
  const typed = useTypedOver(stored);
  const pending = usePendingWrite((quantity: number | null) => {
    const text = String(quantity ?? '');
    if (quantity === null || quantity >= 0)
      return typed.handOn(text, quantity, () => onQuantityChanged(quantity));
    typed.forget();
    return refuseNumber(text);
  }, UNTIL_LEFT);

  // The field hands on its last value when it goes, which is after this row has.
  const isGone = useRef(false);
  useEffect(() => {
    isGone.current = false;
    return () => void (isGone.current = true);
  }, []);

  return (
    <DetailInputSection2
      title={product.name ?? ''}
      value={typed.text ?? stored}
      valueTypeLabel={product.unitOfMeasureName ?? undefined}
      isReq
      onValueChangedEvent={(value) => {
        typed.type(String(value ?? ''));
        pending.change(toNumber(value));
        if (isGone.current) void pending.flush();
      }}
      focusLostEvent={() => void pending.flush()}
    />
  );
}
