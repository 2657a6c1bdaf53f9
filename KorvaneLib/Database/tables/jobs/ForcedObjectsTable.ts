import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

dayjs.extend(utc);

export const forcedObjectColumns = [
  new ColumnDefinition('forcedObjectID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('objectID', ColumnType.TEXT, true),
  new ColumnDefinition('dependentObjectID', ColumnType.TEXT, true),
  new ColumnDefinition('sortOrder', ColumnType.INTEGER, true),
  new ColumnDefinition('entityTypeID', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('userID', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.TEXT, true),
] as const;

export type ForcedObjectRow = PatchableRowOf<typeof forcedObjectColumns>;

/** Objects, jobs as a rule, that the server adds to a user's downloads because the user asked for them. */
export class ForcedObjectsTable extends PatchableTable<ForcedObjectRow> {
  constructor() {
    super(
      'ForcedObjects',
      types.ForcedObjects,
      forcedObjectColumns,
      'forcedObjects',
      'create-forcedobject',
      'update-forcedobject',
    );
  }

  /** Of a job whose request was withdrawn, there is none: it can be asked for again. */
  async getForcedObjectByJob(jobID: string): Promise<ForcedObjectRow | null> {
    const filter = new Filter('deleted', 0).and([new Filter('objectID', jobID)]);
    const [forced] = await this.db.getFilteredData<ForcedObjectRow>({ table: this, filter });
    return forced ?? null;
  }

  /** Tells the server, once a week at most, that the job is still in use. */
  async updateForcedObjectForJob(jobID: string): Promise<void> {
    const forced = await this.getForcedObjectByJob(jobID);
    if (!forced?.forcedObjectID || !dayjs().isAfter(dayjs(forced.updatedOn).add(1, 'week'))) return;
    await this.changeEntity(forced.forcedObjectID, { updatedOn: dayjs.utc().format(SERVER_TIME_FORMAT) });
  }
}
