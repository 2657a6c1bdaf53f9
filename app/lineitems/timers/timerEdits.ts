import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';

/** A stored timer as editors hold it: of this copy only what is changed gets saved. */
export const asEdited = (timer: TimerView): EditedTimer => ({ ...timer, base: { ...timer } });
