/*
 * Changes which labels point to the company's machines and where those machines stand on the map.
 * A deed reads its machine or label as the screen opens and gives nothing if there is none to work
 * on; otherwise it gives a function that stores later, still holding what was read at opening. A
 * link is noted before it is stored. Places and removed labels are noted from what the save has
 * left, because others may have changed the rows meanwhile.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { readLocation } from '@/app/assets/location/readLocation';
import { placeAssets, removeAssetLocation, saveLocationEdit } from '@/app/widgets/maps/saveLocations';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { codeOf, pickLabel } from '@/week/labels';
import type { Deeds, Hand } from './Deed';

/** The few machines that everybody works on this week. */
async function pickAsset({ dice, say }: Hand) {
  const asset = dice.pick((await tables.Asset.getAssetViewsByFilter({})).slice(0, 3));
  if (asset) say(asset.unitID!);
  return asset;
}

/**
 * Drawn from `ownDice`, so two people who open the same machine from one seed can still choose
 * different points. A draw of 37 gives latitude 50.037; the highest is 50.099.
 */
const pickPoint = ({ ownDice }: Hand) => ({
  latitude: 50 + ownDice.below(100) / 1000,
  longitude: 8 + ownDice.below(100) / 1000,
});

/** Each move makes a new place, and leaves alone what somebody else has moved: so where they are is read after the save. */
async function enterPlaces({ enter }: Hand, assetIDs: readonly string[]): Promise<void> {
  for (const assetID of assetIDs) {
    const asset = await tables.Asset.getEntity(assetID);
    // Noted while the save is still running, so the week marks it as stored once the save is
    // through.
    enter('Asset', assetID, { locationID: asset!.locationID });
  }
}

export const assets: Deeds = {
  'links a label to a machine': async (hand) => {
    const asset = await pickAsset(hand);
    const labelID = pickLabel(hand);
    if (!asset) return undefined;
    return () => {
      // Noted ahead of the call: if that is refused, the entry is already there to be dropped.
      hand.enter('Identifiers', labelID, { entityID: asset.assetID });
      return tables.Identifiers.linkCode(codeOf(labelID), asset.assetID!, EntityTypeID.assets);
    };
  },

  'takes a label off a machine': async (hand) => {
    const labelID = pickLabel(hand);
    const label = await tables.Identifiers.getIdentifierByCode(codeOf(labelID));
    if (!label) return undefined;
    return async () => {
      const { entityID } = await tables.Identifiers.unlinkCode(labelID, label.entityID!);
      // If the label still names an entity afterwards, nothing is noted for the evening.
      if (!entityID) hand.enter('Identifiers', labelID, { entityID });
    };
  },

  'puts a machine on the map': async (hand) => {
    const asset = await pickAsset(hand);
    if (!asset) return undefined;
    const point = pickPoint(hand);
    return async () => {
      await placeAssets([asset.assetID!], point);
      await enterPlaces(hand, [asset.assetID!]);
    };
  },

  'takes a machine off the map': async (hand) => {
    const asset = await pickAsset(hand);
    if (!asset?.locationID) return undefined;
    return async () => {
      await removeAssetLocation(asset.assetID!, asset.locationID);
      await enterPlaces(hand, [asset.assetID!]);
    };
  },

  'corrects the marker of a place': async (hand) => {
    const asset = await pickAsset(hand);
    // Only a pin opens it.
    if (!asset?.locationID || asset.latitude === null) return undefined;
    const { assets: listed } = await readLocation(asset.locationID);
    // All that stood there at opening is kept, so the edit itself moves just the point.
    const kept = idsOf(listed.map(({ assetID }) => assetID));
    const edit = { point: pickPoint(hand), kept, added: [], removed: [] };
    return async () => {
      await saveLocationEdit(asset.locationID!, edit);
      await enterPlaces(hand, kept);
    };
  },
};
