/*
 * Finds the custom fields that apply to an entity, pairs each with its value, and checks and saves
 * what was edited. The methods for assets, components, tasks, work orders and timers all lead to
 * one lookup, which differs only in the entity type, the condition and the item. A field without a
 * stored value gets a new record that lives in memory. Editors mark such records as edited,
 * validation looks for the first bad one, and saving passes the marked ones to `FieldValues`.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { CustomFieldDataTypes } from '@/app/constants/customFields';
import { ConditionalEntityTypeID, EntityTypeID } from '@/app/constants/entityTypes';
import { validateFormItemValue, VALIDATION_TYPE } from '@/app/constants/validateFormItemValue';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { isSameID, isSet } from '@/KorvaneLib/Database/conversions';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { getCustomFieldsQuery, type CustomFieldScope } from './customFieldQueries';
import type { FieldValueView } from './FieldValuesTable';

export const customFieldColumns = [
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('dataType', ColumnType.TEXT, false),
  new ColumnDefinition('customLookupID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type CustomFieldRow = UpdatableRowOf<typeof customFieldColumns>;

/** A field with what its conditions say for one kind of entity. */
export interface ConditionedCustomField extends CustomFieldRow {
  /**
   * These three belong to the condition and not to the field's own row, so the same field can be
   * required for one type of asset and optional for another.
   */
  entityTypeID: number;
  required: number;
  sortOrder: number;
}

/** A field as an entity has it: with its value, or a new one that isn't stored yet. */
export interface CustomFieldView extends ConditionedCustomField {
  fieldValue: FieldValueView;
}

const { ASSET_TYPE, COMPONENT_TYPE, TASK_TYPE } = ConditionalEntityTypeID;

export class CustomFieldsTable extends UpdatablePatchableTable<CustomFieldRow> {
  constructor() {
    super('CustomFields', types.CustomFields, customFieldColumns, 'customFields', null, null);
  }

  getCustomFields(
    entityTypeID: number,
    conditionalEntityTypeIDs?: CustomFieldScope['conditionalEntityTypeIDs'],
    conditionID?: string | null,
  ): Promise<ConditionedCustomField[]> {
    const scope = { entityTypeID, conditionalEntityTypeIDs, conditionID };
    return this.db.getData2(this.tableName, getCustomFieldsQuery(scope));
  }

  async getCustomFieldViewWithValues(
    entityTypeID: number,
    conditionalEntityTypeIDs?: CustomFieldScope['conditionalEntityTypeIDs'],
    conditionID?: string | null,
    itemID?: string | null,
  ): Promise<CustomFieldView[]> {
    const { FieldValues } = this.tables;
    // Without an item there can be no stored values, so only the fields are read and each of them
    // gets a new value.
    const [fields, values] = await Promise.all([
      this.getCustomFields(entityTypeID, conditionalEntityTypeIDs, conditionID),
      itemID ? FieldValues.getFieldValueViews(itemID) : [],
    ]);
    return Promise.all(
      fields.map(async (field) => {
        const { customFieldID } = field;
        const stored = values.find((value) => isSameID(value.customFieldID, customFieldID));
        // The field and item IDs come after the spread so that they win over whatever the new
        // record holds. An empty item ID becomes null, because saving fills in only an ID that is
        // null or undefined.
        const fieldValue: FieldValueView = stored ?? {
          ...(await FieldValues.getNewRecord()),
          customFieldID,
          itemID: itemID || null,
        };
        return { ...field, fieldValue };
      }),
    );
  }

  // --- The fields of each kind of entity; one that isn't there yet has new values

  getCustomFieldViewWithValuesByAsset(
    asset?: Partial<Pick<AssetRow, 'assetID' | 'assetTypeID'>> | null,
  ): Promise<CustomFieldView[]> {
    // A missing asset leaves both the type and the item undefined, which still yields a list of
    // fields with new values.
    return this.getCustomFieldViewWithValues(
      EntityTypeID.assets,
      [ASSET_TYPE],
      asset?.assetTypeID,
      asset?.assetID,
    );
  }

  getCustomFieldViewWithValuesByComponent(
    component?: Partial<Pick<ComponentRow, 'componentID' | 'applicationTypeID'>> | null,
  ): Promise<CustomFieldView[]> {
    return this.getCustomFieldViewWithValues(
      EntityTypeID.components,
      [COMPONENT_TYPE],
      component?.applicationTypeID,
      component?.componentID,
    );
  }

  getCustomFieldViewWithValuesByTask(
    task?: Partial<Pick<TaskRow, 'taskID' | 'taskTypeID'>> | null,
  ): Promise<CustomFieldView[]> {
    return this.getTaskFields(task?.taskID, task?.taskTypeID);
  }

  getCustomFieldViewWithValuesByComponentTaskID(
    componentTaskID?: string | null,
    taskTypeID?: string | null,
  ): Promise<CustomFieldView[]> {
    // The ID of a component task serves as the item ID, so its values are kept apart from those of
    // other tasks, although the fields are looked up for the same entity type.
    return this.getTaskFields(componentTaskID, taskTypeID);
  }

  getCustomFieldViewWithValuesByProgramComponentTaskID(
    programComponentTaskID?: string | null,
    taskTypeID?: string | null,
  ): Promise<CustomFieldView[]> {
    return this.getTaskFields(programComponentTaskID, taskTypeID);
  }

  /**
   * The item comes first here but last in the method called, where the task type goes in as the
   * condition. Both are strings, so the compiler wouldn't notice if they were swapped.
   */
  private getTaskFields(itemID?: string | null, taskTypeID?: string | null): Promise<CustomFieldView[]> {
    return this.getCustomFieldViewWithValues(EntityTypeID.TASKS, [TASK_TYPE], taskTypeID, itemID);
  }

  getCustomFieldViewWithValuesByWorkorder(
    workOrder?: Partial<Pick<WorkOrderRow, 'workOrderID'>> | null,
  ): Promise<CustomFieldView[]> {
    // Work orders pass no conditional type and no condition; the entity type alone picks their
    // fields.
    return this.getCustomFieldViewWithValues(EntityTypeID.WORK_ORDER, null, null, workOrder?.workOrderID);
  }

  /** A timer that is still being edited brings values of its own, which aren't stored yet. */
  async getCustomFieldViewWithValuesByTimer(
    timer?: (Partial<Pick<TimerRow, 'timerID'>> & { fieldValues?: readonly FieldValueView[] | null }) | null,
    conditionalEntityTypeIDs?: CustomFieldScope['conditionalEntityTypeIDs'],
  ): Promise<CustomFieldView[]> {
    const views = await this.getCustomFieldViewWithValues(
      EntityTypeID.TIMER,
      conditionalEntityTypeIDs,
      null,
      timer?.timerID,
    );
    // The timer's own value wins over the stored one. If it brings a value for field A only, A
    // shows that and field B keeps its stored or new value.
    const ownOf = ({ customFieldID }: CustomFieldView) =>
      timer?.fieldValues?.find((value) => isSameID(value.customFieldID, customFieldID));
    return views.map((view) => ({ ...view, fieldValue: ownOf(view) ?? view.fieldValue }));
  }

  // --- Editing

  /** The first field that can't be saved as it is, or null. The person is told why. */
  validateCustomFieldViewsWithValues(
    views: readonly CustomFieldView[] | null | undefined,
    showAlert = true,
    checkRequired = true,
  ): CustomFieldView | null {
    if (!isNonEmptyArray(views)) return null;
    // Null, undefined and '' count as empty. The number 0 doesn't, so a required number field may
    // hold 0, and a text of spaces counts as filled in.
    const isEmpty = ({ fieldValue }: CustomFieldView) => (fieldValue.value ?? '') === '';
    // This is false when required fields aren't checked and undefined when none is missing; either
    // way the search goes on to the email fields.
    const missing = checkRequired && views.find((view) => isSet(view.required) && isEmpty(view));
    // Missing values go before bad addresses, whatever the order of the views: an empty required
    // field at the end is returned ahead of an invalid email at the top. An optional email may
    // stay empty.
    const invalid =
      missing ||
      views.find(
        (view) =>
          view.dataType === CustomFieldDataTypes.EMAIL &&
          !isEmpty(view) &&
          !validateFormItemValue(String(view.fieldValue.value), VALIDATION_TYPE.EMAIL),
      );
    if (!invalid) return null;
    if (showAlert) {
      showAutoDismissAlert(
        translator('utils.alerts.title.invalidvalue'),
        missing
          ? translator('utils.alerts.messages.requiredfieldsmissing')
          : translator('utils.alerts.messages.invalidemailmsgfield', { type: invalid.name }),
      );
    }
    return invalid;
  }

  /** Values that were made before their entity had an id take this one. */
  async saveCustomFieldViewsWithValues(
    views: readonly CustomFieldView[] | null | undefined,
    itemID: string,
    itemTable: Pick<Table, 'refuseIfClosed'>,
  ): Promise<void> {
    // With nothing edited the method ends here, so an untouched form never asks whether its item
    // is closed.
    const values = (views ?? []).map((view) => view.fieldValue).filter(({ edited }) => edited);
    if (values.length === 0) return;
    // This has to come before the loop: if the item refuses, no value has been given an ID and
    // none is saved.
    await itemTable.refuseIfClosed(itemID);
    // Changes the caller's own objects and leaves an ID that is already set. It must precede the
    // save, which looks up stored values by item and field.
    for (const value of values) value.itemID ??= itemID;
    await this.tables.FieldValues.saveFieldValues(values);
  }
}
