import type { Dice } from '@/week/Dice';

/** What a deed has from the play. */
export interface Hand {
  /** For what is picked: two who open the same thing at the same time pick alike. */
  dice: Dice;
  /** For what is typed: that is everybody's own. */
  ownDice: Dice;
  /**
   * Notes what is about to be stored. In the evening it must be there, unless somebody has changed it since, or the
   * person was told. Columns that are stored together are named together.
   */
  enter: (tableName: string, id: string, values: Record<string, unknown>) => void;
  /** The same of a row that is new: whoever else makes one makes another. */
  make: (tableName: string, id: string, values: Record<string, unknown>) => void;
  /** Notes what is about to be added to the quantities of a row, whatever others add to them. */
  add: (tableName: string, id: string, quantities: Record<string, number>) => void;
  /** Notes what an open screen keeps from now on: in the evening it must be there, also when the app has ended before. */
  keep: (tableName: string, id: string, values: Record<string, unknown>) => void;
  /** Adds to the line that stands for this deed in the week's story. */
  say: (detail: string) => void;
}

/**
 * Something that a person does in the app. It opens a screen: reads what that screen reads, by the same functions. What
 * it gives saves, as the screen's button does, and may come much later: anything may happen in between. It gives
 * nothing where there is nothing to do.
 */
export type Deed = (hand: Hand) => Promise<(() => Promise<unknown>) | undefined>;

/** Under names that go on after the name of a person: "corrects a time entry". */
export type Deeds = Readonly<Record<string, Deed>>;
