import { EntityTypeID } from '@/app/constants/entityTypes';
import type { AssetProfile } from '@/app/create/assetProfile/AssetProfile';
import { getAssetProfileData, withFieldValue } from '@/app/create/assetProfile/assetProfileData';
import { saveCustomFieldValues } from '@/app/widgets/customfields/saveCustomFieldValues';
import { isSameID, parseList, type AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables, type Tables } from '@/KorvaneLib/Database/registry';
import type { Answer, AnswerChange } from './answers';

interface RelatedEntity {
  entityID: string;
  entityTypeID: number;
  /** The whole profile, as it was looked over. */
  entityAsJson: string;
  /** The asset's columns and the custom fields, by their ids, that the person has changed in it. */
  changes?: readonly string[];
  /** Changes of an earlier submit that hasn't left the device yet. The asset here has them already. */
  unsent?: readonly string[];
  /** The server has the profile, and isn't told of it again. */
  isTold?: boolean;
}

type Carrier = Pick<Answer, 'formItemRelatedEntityValues'>;

const relatedEntitiesOf = ({ formItemRelatedEntityValues }: Carrier) =>
  (parseList(formItemRelatedEntityValues) ?? []) as RelatedEntity[];

const carrying = (entries: readonly RelatedEntity[]): AnswerChange & Carrier => ({
  formItemRelatedEntityValues: JSON.stringify(entries),
});

const profileIn = ({ entityAsJson }: RelatedEntity) => JSON.parse(entityAsJson) as AssetProfile;

/** The asset as the person has looked it over inside an answer; none until its question has been on the screen. */
export function reviewedProfileOf(answer: Carrier): AssetProfile | undefined {
  const [first] = relatedEntitiesOf(answer);
  return first?.entityAsJson ? profileIn(first) : undefined;
}

/** What somebody has changed in the asset since the form was opened. An older app has left that open: all of it. */
export const reviewEditsIn = (answer: Carrier): readonly unknown[] =>
  relatedEntitiesOf(answer).flatMap((entry): unknown[] => {
    const { entityAsJson, changes } = entry;
    if (!changes) return [entityAsJson];
    if (changes.length === 0) return [];
    const profile = profileIn(entry);
    const ownValue = (id: string) =>
      profile.customFields?.find(({ customFieldID }) => isSameID(customFieldID, id))?.fieldValue.value;
    return changes.map((name) => [name, (profile as AnyRow)[name] ?? ownValue(name)]);
  });

/** Takes a profile into an answer; `changed` has what the person has just changed in it. */
export function withReviewedProfile(
  answer: Carrier,
  entityID: string,
  profile: AssetProfile,
  changed: readonly string[] = [],
): AnswerChange {
  const related = relatedEntitiesOf(answer);
  const entries: Partial<RelatedEntity>[] =
    related.length > 0 ? related : [{ entityTypeID: EntityTypeID.assets, changes: [] }];
  const entityAsJson = JSON.stringify(profile);
  return carrying(
    entries.map((entry) => {
      const isSameAsset = isSameID(entry.entityID, entityID);
      const { entityTypeID = EntityTypeID.assets, unsent, isTold } = entry;
      const before = isSameAsset ? entry.changes : [];
      return {
        ...(isSameAsset && { unsent, isTold: isTold && changed.length === 0 }),
        entityTypeID,
        entityID,
        entityAsJson,
        // Without a list, an older app has left open what was changed: all of it counts.
        changes: before && [...new Set([...before, ...changed])],
      };
    }),
  );
}

/** The asset as the device knows it now, with what was changed in its review. As reviewed where it isn't here. */
async function renewed(reviewed: AssetProfile, changes: readonly string[], unsent: readonly string[]) {
  if (!reviewed.assetID || !(await tables.Asset.getEntity(reviewed.assetID))) return reviewed;
  const now = await getAssetProfileData(reviewed.assetID);
  const own = Object.fromEntries(Object.entries(reviewed).filter(([field]) => changes.includes(field)));
  const customFields = now.customFields?.map((field) => {
    const { customFieldID, fieldValue } = field;
    const edit = changes.includes(customFieldID!)
      ? reviewed.customFields?.find((one) => isSameID(one.customFieldID, customFieldID))
      : unsent.includes(customFieldID!) && field;
    return edit
      ? withFieldValue(field, { ...fieldValue, value: edit.fieldValue.value, edited: true })
      : field;
  });
  return { ...now, ...own, customFields };
}

/** For a draft that is opened again: the office may have changed the asset meanwhile. */
export async function withRenewedProfile<Holder extends Carrier>(answer: Holder): Promise<Holder> {
  const [entry] = relatedEntitiesOf(answer);
  if (!entry?.entityAsJson || !entry.changes) return answer;
  const profile = await renewed(profileIn(entry), entry.changes, []);
  return { ...answer, ...carrying([{ ...entry, entityAsJson: JSON.stringify(profile) }]) };
}

/** For a submitted form that is opened again: its profile has done its work, and stays as it was. */
export function withToldProfile<Holder extends Carrier>(answer: Holder, isSent: boolean): Holder {
  const entries = relatedEntitiesOf(answer);
  if (entries.length === 0) return answer;
  return {
    ...answer,
    ...carrying(
      entries.map((entry) => {
        if (isSent || entry.isTold) return { ...entry, changes: [], unsent: [], isTold: true };
        return entry.changes ? { ...entry, changes: [], unsent: entry.changes } : entry;
      }),
    ),
  };
}

/** A hidden question changes no asset. What the server has of it already stays there. */
export const withoutProfile = (answer: Carrier): AnswerChange =>
  relatedEntitiesOf(answer).every(({ isTold }) => isTold) ? {} : { formItemRelatedEntityValues: null };

/**
 * The profile as a submit sends it: what the person has changed, laid over the asset as it is now. `isWaiting` tells that
 * an earlier save of the form hasn't left the device.
 */
export async function withSentProfile<Holder extends Carrier>(
  answer: Holder,
  isWaiting: boolean,
): Promise<Holder> {
  const [entry] = relatedEntitiesOf(answer);
  if (!entry?.entityAsJson || !entry.changes || entry.isTold) return answer;
  const { entityID, entityTypeID, changes } = entry;
  // It may have left while the form was open.
  const unsent = (isWaiting && entry.unsent) || [];
  if (changes.length === 0 && unsent.length === 0 && entry.unsent) return withToldProfile(answer, !isWaiting);
  const profile = await renewed(profileIn(entry), changes, unsent);
  const sent = { entityID, entityTypeID, entityAsJson: JSON.stringify(profile) };
  return { ...answer, ...carrying([{ ...sent, changes: [...new Set([...unsent, ...changes])] }]) };
}

/** The server takes a reviewed asset from the answer: the device only keeps up with it. */
export async function saveReviewedProfile(answer: Carrier, within: Tables): Promise<void> {
  const [entry] = relatedEntitiesOf(answer);
  if (!entry?.entityAsJson || entry.isTold) return;
  const profile = profileIn(entry);
  const { changes } = entry;
  const criticality = Number.parseInt(String(profile.criticality), 10);
  const reviewed: AnyRow = { ...profile, criticality: Number.isNaN(criticality) ? null : criticality };
  const stored = await within.Asset.getEntity(profile.assetID);
  const own = Object.entries(reviewed).filter(([field]) => !changes || changes.includes(field));
  if (!stored) await within.Asset.saveEntityLocally(reviewed);
  // The review shows no files: those that have come since it was begun stay.
  else if (own.length > 0)
    await within.Asset.saveEntityLocally({ ...stored, ...Object.fromEntries(own), fileIDs: stored.fileIDs });
  await saveCustomFieldValues(profile.customFields ?? [], within.Asset.getEntityID(profile), within);
}
