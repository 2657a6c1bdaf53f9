/**
 * A translation of an English table: the same keys, some left out. English shows for a text that is missing
 * or empty; a whole group may stand empty too.
 */
export type Translation<Table> = {
  [Name in keyof Table]?: Table[Name] extends string ? string : Translation<Table[Name]> | '';
};
