/*
 * Keeps the links that put component tasks on routes. A link is never pointed at another route: it
 * is marked as deleted and a new one is saved. One method moves a single task to a route, and
 * another saves all that an editor changed in a task's links. Both read the stored links again
 * inside their transaction, so they work from the present state and not just from what the screen
 * showed.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { listEditFor } from '@/KorvaneLib/Database/lists';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { inWholeCharts } from './inWholeCharts';

export const componentTaskRouteColumns = [
  new ColumnDefinition('mobileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('componentTaskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('routeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('intervalRepetition', ColumnType.INTEGER, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('programComponentTaskRouteID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type ComponentTaskRouteRow = PatchableRowOf<typeof componentTaskRouteColumns>;

export interface ComponentTaskRouteView extends ComponentTaskRouteRow {
  /**
   * Comes from the join with Routes and is not a column of this table.
   */
  routeName: string;
}

export class ComponentTaskRoutesTable extends PatchableTable<ComponentTaskRouteRow> {
  override readonly indexes = [['componentTaskID'], ['routeID']];

  constructor() {
    super(
      'ComponentTaskRoutes',
      types.ComponentTaskRoutes,
      componentTaskRouteColumns,
      'componentTaskRoutes',
      'create-componenttaskroute',
      'update-componenttaskroute',
    );
  }

  /** The routes that a task is on. */
  getComponentTaskRouteViewsByComponentTaskID(componentTaskID: string): Promise<ComponentTaskRouteView[]> {
    // The inner join leaves out a link whose route isn't stored on the device.
    return this.db.getData2(
      this.tableName,
      sql`SELECT CTR.*, R.routeName FROM ComponentTaskRoutes CTR
        JOIN Routes R ON R.routeID = CTR.routeID
        WHERE CTR.componentTaskID = ${componentTaskID} AND CTR.deleted = 0
        ORDER BY CTR.sequenceNumber`,
    );
  }

  /**
   * Unlike the view above, this also returns links whose route isn't stored, so that a move or an
   * edit doesn't overlook them.
   */
  private getLinksOfTask(componentTaskID: string): Promise<ComponentTaskRouteRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM ComponentTaskRoutes WHERE componentTaskID = ${componentTaskID} AND deleted = 0`,
    );
  }

  /**
   * Moves a task to a route, from the link that was shown of it or else from the one it has got since. A link's route
   * is never changed: the link is deleted, and a copy made. While links are on their way, one too many would be made.
   */
  putOnRoute(componentTaskID: string, routeID: string, shownLinkID?: string | null): Promise<void> {
    return inWholeCharts(async ({ ComponentTaskRoutes: table }) => {
      const links = await table.getLinksOfTask(componentTaskID);
      // Undefined when no link was shown or when the shown one has been deleted since.
      const shown = links.find((link) => link.mobileID === shownLinkID);
      // The task is on the route already, so no second link is made. With A on r1 and B on r2,
      // moving the shown A to r2 deletes A and keeps B. If B itself was shown, nothing is written.
      if (links.some((link) => isSameID(link.routeID, routeID))) {
        if (shown && !isSameID(shown.routeID, routeID))
          await table.changeEntity(shown.mobileID!, { deleted: 1 });
        return;
      }
      // Only this one link is replaced; other links of the task stay on their routes.
      const old = shown ?? links[0];
      // The copy carries over the old link's other fields, such as its interval. It is taken from
      // a row that was read with deleted = 0, so the new link is a live one. A task without links
      // starts from a new record.
      const link = old ? await table.cloneEntity({ ...old }) : await table.getNewRecord();
      if (old) await table.changeEntity(old.mobileID!, { deleted: 1 });
      // The two IDs stand last so that they win over those in the copy.
      await table.saveEntity({ ...link, componentTaskID, routeID });
    });
  }

  /** Saves what an editor did to a task's links: took some away, added some, gave some another place. */
  async saveAll(
    componentTaskID: string,
    before: readonly WholeRow<ComponentTaskRouteRow>[],
    after: readonly WholeRow<ComponentTaskRouteRow>[],
  ): Promise<void> {
    // The place is typed into a text field.
    const place = (link: Entity<ComponentTaskRouteRow>) => toNumber(link.sequenceNumber);
    await this.inTransaction(async ({ ComponentTaskRoutes }) => {
      const stored = await ComponentTaskRoutes.getLinksOfTask(componentTaskID);
      // Links are matched by route, and the stored ones are passed in as well because they may
      // have changed while the editor was open.
      const { added, removed } = listEditFor(before, after, stored, ({ routeID }) => routeID);
      for (const { mobileID } of removed) {
        // The row stays in the table, but both queries above skip it from now on.
        await ComponentTaskRoutes.changeEntity(mobileID!, { deleted: 1 });
      }
      for (const link of added) {
        await ComponentTaskRoutes.saveEntity({ ...link, componentTaskID, sequenceNumber: place(link) });
      }
      // What remains are links that were there before and still are. An added link has no
      // counterpart in before, and one deleted meanwhile is not in stored, so neither is saved
      // here.
      for (const link of after) {
        const old = before.find(({ mobileID }) => mobileID === link.mobileID);
        const isLinked = stored.some(({ mobileID }) => mobileID === link.mobileID);
        // Places are compared as numbers, so a typed "2" against a stored 2 is no change and
        // causes no save.
        if (old && isLinked && place(old) !== place(link)) {
          await ComponentTaskRoutes.saveEdited(old, { ...link, sequenceNumber: place(link) });
        }
      }
    });
  }
}
