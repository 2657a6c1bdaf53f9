/*
 * Stores the components of assets and offers reads for pickers and views, unsaved duplicates, and
 * upkeep of a component's files and picture. Reads go out as SQL through `db`, while the file
 * methods change a component through `changeEntity`, whose callback gets the component and returns
 * what to change. The methods that also save files do both in one transaction, files first.
 * `duplicateComponents` writes nothing to Components itself: the caller gets the copies and has to
 * save them.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { idsOf, parseList } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import type { ComponentTaskCopy } from '@/KorvaneLib/Database/tables/pm/ComponentTasksTable';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { sql, type Sql } from '@/platform/database/sql';
import { withPictureReplaced, withProfileImage } from './pictures';
import {
  getComponentsBaseQuery,
  isOutsideSections,
  type ComponentTaskSummary,
  type ComponentView,
} from './componentViewQuery';

export const componentColumns = [
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetSectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('lifeExpectancyUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('make', ColumnType.TEXT, true),
  new ColumnDefinition('model', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.TEXT, true),
  new ColumnDefinition('applicationQuantity', ColumnType.INTEGER, true),
  new ColumnDefinition('cost', ColumnType.REAL, true),
  new ColumnDefinition('rebuildCost', ColumnType.REAL, true),
  new ColumnDefinition('age', ColumnType.INTEGER, true),
  new ColumnDefinition('lifeExpectancy', ColumnType.TEXT, true),
  new ColumnDefinition('electricalEnergyConsumption', ColumnType.TEXT, true),
  new ColumnDefinition('fuelEnergyConsumption', ColumnType.TEXT, true),
  new ColumnDefinition('nodeImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('location', ColumnType.TEXT, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('programComponentID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type ComponentRow = UpdatableRowOf<typeof componentColumns>;

/** An unsaved copy. After saving, the custom values of `oldComponentID` are still to be copied. */
export type ComponentCopy = WholeRow<ComponentRow> & {
  oldComponentID: string | null;
  compTasks?: ComponentTaskCopy[];
};

export class ComponentsTable extends UpdatablePatchableTable<ComponentRow> {
  override readonly indexes = [['assetID'], ['assetSectionID']];
  override readonly groups = [['make', 'model']] as const;
  protected override readonly partOf = { assetID: 'Asset', assetSectionID: 'AssetSections' } as const;
  override readonly copyOf = ['programComponentID', 'assetID'] as const;
  protected override readonly pictures = ['componentImageID'];

  constructor() {
    super(
      'Components',
      types.Components,
      componentColumns,
      'components',
      'create-component',
      'update-component',
      EntityTypeID.components,
    );
  }

  /**
   * An empty description falls through to the application type just as null does. If that type is
   * not found, `getDisplayName` gets an empty object, so it must cope with having no fields at
   * all.
   */
  override async describe({ description, applicationTypeID }: ComponentRow): Promise<string> {
    const { ApplicationTypes } = this.tables;
    return (
      description ||
      ApplicationTypes.getDisplayName((await ApplicationTypes.getEntity(applicationTypeID)) ?? {})
    );
  }

  /** For pickers: the live components in a section of the asset, or those without one. */
  getComponentsListQuery(assetID: string, assetSectionID?: string | null): Sql {
    // The inner join leaves out components whose application type is absent or deleted.
    // `subtitleText` is null as soon as the type's name or description is null, because `||`
    // passes null on. An empty `assetSectionID` counts as none, so it asks for the components
    // outside sections.
    return sql`
      SELECT C.*, AT.name || ' - ' || AT.description AS subtitleText, IFNULL(C.applicationQuantity, 0) AS value
      FROM Components C
      JOIN ApplicationTypes AT ON AT.applicationTypeID = C.applicationTypeID AND AT.isDeleted = 0
      WHERE C.assetID = ${assetID} AND C.deleted = 0
        AND ${assetSectionID ? sql`C.assetSectionID = ${assetSectionID}` : isOutsideSections}
      ORDER BY C.description COLLATE NOCASE`;
  }

  /** The live ones. */
  getBySection(assetSectionID: string): Promise<ComponentRow[]> {
    // There is no join to the application type here, so components whose type has been deleted are
    // returned too, unlike in the picker's query.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM Components WHERE assetSectionID = ${assetSectionID} AND deleted = 0`,
    );
  }

  getComponentViewsWithoutSections(assetID: string): Promise<ComponentView[]> {
    // Both fragments are placed into the base query, so they depend on its names: `C` for
    // Components, and `ATName` and `ATDescription` for the application type. Renaming one there
    // breaks this statement.
    const statement = getComponentsBaseQuery(
      sql`C.assetID = ${assetID} AND ${isOutsideSections}`,
      sql`ORDER BY ATName COLLATE NOCASE, ATDescription COLLATE NOCASE, C.description COLLATE NOCASE`,
    );
    return this.db.getData2(this.tableName, statement);
  }

  /**
   * Unsaved copies of components with their tasks, in the given order. They stay in their section unless one is
   * given.
   */
  async duplicateComponents(
    components: readonly Pick<ComponentView, 'componentID' | 'compTasks'>[],
    assetSectionID?: string | null,
  ): Promise<ComponentCopy[]> {
    // The copies are made concurrently, so no copy may depend on an earlier one being finished.
    const copies = components.map(async ({ componentID, compTasks }) => {
      // Only the ID and the tasks are taken from what was passed in; the other fields come from
      // the stored row, so edits that the caller has not saved do not reach the copy.
      const stored = await this.getEntity(componentID);
      if (!stored) throw new Error(`Components has no row ${componentID}`);
      // The clone works on a spread of the stored row, so fields set on it directly leave the
      // object from `getEntity` as it was. `oldComponentID` keeps the link back to the source.
      const copy: ComponentCopy = { ...(await this.cloneEntity({ ...stored })), oldComponentID: componentID };
      // Null, undefined and an empty string all leave the cloned section in place, so this
      // argument cannot take a copy out of its section.
      if (assetSectionID) copy.assetSectionID = assetSectionID;
      const tasks = parseList(compTasks) as ComponentTaskSummary[] | null;
      // Without a list `compTasks` stays unset. The tasks are duplicated for the ID of the copy,
      // not of the source, so this has to come after the clone.
      if (tasks)
        copy.compTasks = await this.tables.ComponentTasks.duplicateComponentTasks(tasks, copy.componentID);
      return copy;
    });
    // `Promise.all` keeps the order of the input whichever copy finishes first. One missing
    // component rejects the whole call.
    return Promise.all(copies);
  }

  /** The first image of a component that had no files becomes its picture; true when that happened. */
  addAttachments(componentID: string, files: readonly WholeRow<FileRow>[]): Promise<boolean> {
    // The file rows and the change to the component succeed or fail together, so the tables handed
    // to the callback must be used rather than `this`.
    return this.inTransaction(async ({ File, Components }) => {
      await File.saveNewFiles(files);
      // The order of `files` decides: of a PDF, a PNG and a JPEG, the PNG is taken. Files without
      // a content type are passed over.
      const image = files.find(({ contentType }) => contentType?.includes('image'))?.fileID;
      let becameImage = false;
      // The decision is made inside the callback because it needs the component's present files;
      // `becameImage` carries it out to the return value.
      await Components.changeEntity(componentID, (component) => {
        const before = idsOf(component.fileIDs);
        // With no files and no picture, adding PDF P and PNG Q gives fileIDs [P, Q], picture Q and
        // true. With one file already there, the result is false even if the component has no
        // picture.
        becameImage = Boolean(image) && before.length === 0 && !component.componentImageID;
        // New IDs go after the existing ones. Spreading `false` adds no key, so `componentImageID`
        // is then absent from the change instead of being set to undefined.
        return {
          fileIDs: [...before, ...files.map((file) => file.fileID)],
          ...(becameImage && { componentImageID: image }),
        };
      });
      return becameImage;
    });
  }

  /**
   * Uses the same helper as `editFile`, but without a new ID to put in place of the old one. Only
   * the component is changed here, not the file's own row.
   */
  deleteFile(componentID: string, file: Entity<FileRow>): Promise<ComponentRow> {
    return this.changeEntity(componentID, (component) =>
      withPictureReplaced(component, 'componentImageID', file.fileID),
    );
  }

  /**
   * Saves no file, unlike `addAttachments` and `editFile`; the component merely gets the ID, so
   * the file's row has to be stored separately.
   */
  setProfileImage(componentID: string, file: Entity<FileRow>): Promise<ComponentRow> {
    return this.changeEntity(componentID, (component) =>
      withProfileImage(component, 'componentImageID', file.fileID),
    );
  }

  editFile(componentID: string, oldFile: Entity<FileRow>, newFile: WholeRow<FileRow>): Promise<ComponentRow> {
    // The new file is saved before the component refers to it. Its `fileID` must be set by the
    // time it is passed on, as the `!` silences the compiler without checking anything.
    return this.inTransaction(async ({ File, Components }) => {
      await File.saveEntity(newFile);
      return Components.changeEntity(componentID, (component) =>
        withPictureReplaced(component, 'componentImageID', oldFile.fileID, newFile.fileID!),
      );
    });
  }
}
