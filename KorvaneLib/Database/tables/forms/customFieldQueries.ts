import { CustomFieldDataTypes } from '@/app/constants/customFields';
import { inList } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';

/** Which custom fields an entity has: those of its kind, and those of its type within that kind. */
export interface CustomFieldScope {
  entityTypeID: number;
  /** Kinds of types (`ConditionalEntityTypeID`) whose conditions count besides those for all types. */
  conditionalEntityTypeIDs?: readonly (string | number)[] | null;
  /** The entity's type. Without one, conditions that name no type apply. */
  conditionID?: string | null;
}

/** Several conditions can bring one field: it is required when any of them says so, and takes the first place. */
export function getCustomFieldsQuery(scope: CustomFieldScope): Sql {
  const { entityTypeID, conditionalEntityTypeIDs, conditionID } = scope;
  // The column holds these numbers as text.
  const kinds = inList((conditionalEntityTypeIDs ?? []).map(String));
  return sql`
    SELECT F.*, C.entityTypeID, C.required, C.sortOrder
    FROM (
      SELECT customFieldID, MAX(entityTypeID) AS entityTypeID, MAX(required) AS required,
        MIN(sortOrder) AS sortOrder
      FROM CustomFieldConditions
      WHERE deleted = 0 AND entityTypeID = ${entityTypeID} AND (conditionalEntityTypeID IS NULL
        OR (conditionalEntityTypeID IN (${kinds}) AND conditionID IS ${conditionID || null}))
      GROUP BY customFieldID
    ) C
    JOIN CustomFields F ON F.customFieldID = C.customFieldID
    WHERE F.deleted = 0 AND F.dataType IN (${inList(Object.values(CustomFieldDataTypes))})
    ORDER BY C.sortOrder, F.name COLLATE NOCASE`;
}

/** An item has one value for a field, unless two people filled it at the same time: then the later one counts. */
export const isValid = sql`V.fieldValueID = (
  SELECT Own.fieldValueID FROM FieldValues Own
  WHERE Own.itemID = V.itemID AND Own.customFieldID = V.customFieldID
  ORDER BY DATETIME(Own.updatedOn) DESC, Own.fieldValueID LIMIT 1)`;

export const getStoredValueQuery = (itemID: string, customFieldID: string): Sql => sql`
  SELECT V.* FROM FieldValues V
  WHERE V.itemID = ${itemID} AND V.customFieldID = ${customFieldID} AND ${isValid}`;

/**
 * The values of an item, with the text that stands for each in its field's list, also once the office has withdrawn it
 * there. Deleted fields are left out.
 */
export const getFieldValueViewsQuery = (itemID: string): Sql => sql`
  SELECT V.*, (
    SELECT L.displayValue FROM CustomLookupValues L
    WHERE L.customLookupID = F.customLookupID COLLATE NOCASE AND L.value = V.value
    ORDER BY L.deleted LIMIT 1
  ) AS displayValue
  FROM FieldValues V
  JOIN CustomFields F ON F.customFieldID = V.customFieldID AND F.deleted = 0
  WHERE V.itemID = ${itemID} AND ${isValid}`;

export const getFieldValueByNameQuery = (name: string, itemID: string): Sql => sql`
  SELECT V.* FROM FieldValues V
  JOIN CustomFields F ON F.customFieldID = V.customFieldID AND F.deleted = 0 AND F.name = ${name}
  WHERE V.itemID = ${itemID} AND ${isValid} LIMIT 1`;

/** Orders and texts of deleted values stay taken: they can come back. */
export const getNextSortOrderQuery = (customLookupID: string): Sql => sql`
  SELECT IFNULL(MAX(displayOrder) + 1, 0) AS next FROM CustomLookupValues
  WHERE customLookupID = ${customLookupID} COLLATE NOCASE`;

/** Texts are stored as they were typed; blanks at their ends make no other value. */
export const getDisplayValueExistsQuery = (customLookupID: string, displayValue: string): Sql => sql`
  SELECT 1 AS found FROM CustomLookupValues
  WHERE customLookupID = ${customLookupID} COLLATE NOCASE
    AND TRIM(displayValue) = ${displayValue.trim()} COLLATE NOCASE
  LIMIT 1`;

/** What the custom fields of an entity and their values are made of. */
export const CUSTOM_FIELD_TABLES = [
  'CustomFields',
  'CustomFieldConditions',
  'CustomLookupValues',
  'FieldValues',
] as const;
