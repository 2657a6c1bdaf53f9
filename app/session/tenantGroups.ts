import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { userDatabaseName } from '@/KorvaneLib/Database/ShardDbClient';
import { ClientManagerAPI } from '@/KorvaneLib/server/ClientManagerAPI';
import type { Tenant, TenantGroup } from '@/KorvaneLib/server/KorvaneAPI';

export interface ListedTenant extends Tenant {
  /** Its data are on this device. */
  downloaded?: boolean;
}

export interface ListedGroup extends TenantGroup {
  shards: ListedTenant[];
}

/** Without a name first, then in the order of character codes. */
function byName(one: TenantGroup, other: TenantGroup): number {
  if (one.name === other.name) return 0;
  if (one.name === null || other.name === null) return one.name === null ? -1 : 1;
  return one.name < other.name ? -1 : 1;
}

/** The tenants that the user may enter, as the list shows them. Marks the first one whose data are here. */
export function arrangeGroups(
  groups: readonly TenantGroup[],
  userID: string,
  files: readonly string[],
): ListedGroup[] {
  const local = groups
    .flatMap(({ shards }) => shards)
    .find(({ shardID }) => files.includes(userDatabaseName({ shardID, userID })));
  return groups
    .map((group) => ({
      ...group,
      shards: group.shards.map((tenant) => (tenant === local ? { ...tenant, downloaded: true } : tenant)),
    }))
    .sort(byName);
}

export async function readTenantGroups(): Promise<ListedGroup[]> {
  const session = currentSession();
  const files = await KorvaneNative.getDBList();
  const { data } = await ClientManagerAPI.getTenantGroups(session?.adminUserID ?? '');
  const isList = Array.isArray(data) && data.every((group) => Array.isArray(group?.shards));
  if (!isList) throw new Error(translator('utils.alerts.messages.foreignanswer'));
  return arrangeGroups(data, session?.userID ?? '', files);
}

/** Only the tenants whose name holds the text, and the groups that keep one. */
export function searchTenants(groups: readonly ListedGroup[], text: string): readonly ListedGroup[] {
  if (!text.trim()) return groups;
  const wanted = text.toLowerCase();
  return groups
    .map((group) => ({
      ...group,
      shards: group.shards.filter(({ displayName }) => displayName.toLowerCase().includes(wanted)),
    }))
    .filter(({ shards }) => shards.length > 0);
}
