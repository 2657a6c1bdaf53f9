/*
 * Draws the card where an address is typed and its state and country are picked. The address
 * belongs to the parent: edits go out through `updateAddress` as functions of the newest address,
 * and the card itself only remembers which picker is open. A text line replaces one field at once.
 * A pick goes through `changesBy`, which may have to read the tables first, and its changes are
 * merged in when they are ready.
 */
import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { textsOf, translator } from '@/app/strings/translator';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { type Address, isAddressStarted, needsState, type Place } from './addresses';
import { FieldRow } from './fields';

interface AddressCardProps {
  address: Address;
  /** Marks what a begun address still lacks. */
  isRequired?: boolean;
  updateAddress: (change: (now: Address) => Address) => void;
}

type PlaceKind = 'state' | 'country';

const text = textsOf('components.addresscard');

const placeOf = (entry: ChosenEntry | undefined): Place | null =>
  entry ? { ...entry.entity, id: entry.id, name: entry.name } : null;

/** A state brings its country along; another country takes the state away. */
async function changesBy(kind: PlaceKind, entry: ChosenEntry | undefined): Promise<Partial<Address>> {
  if (kind === 'country') {
    const country = placeOf(entry);
    const hasStates = country !== null && (await tables.States.hasAnyOf(country.id));
    // Without an entry the country is null, and the state goes with it.
    return { country: country && { ...country, hasStates }, state: null };
  }
  const row = entry?.countryID ? await tables.Countries.getEntity(entry.countryID) : null;
  const country = row && { ...row, id: tables.Countries.getEntityID(row) };
  // Spreading null adds nothing, so a cleared state, or one without a country row, leaves the
  // address's present country alone.
  return { state: placeOf(entry), ...(country && { country }) };
}

export function AddressCard({ address, isRequired = false, updateAddress }: AddressCardProps) {
  const [picking, setPicking] = useState<PlaceKind | null>(null);
  const marksMissing = isRequired && isAddressStarted(address);

  // The second street line and the zip pass false for `isNeeded`, so they are never marked as
  // missing.
  const line = (field: 'street1' | 'street2' | 'city' | 'zip', isNeeded: boolean) => (
    <>
      <FieldRow
        placeholder={text(`placeholders.${field}`)}
        value={address[field]}
        isMissing={isNeeded && marksMissing && !address[field]}
        onChangeText={(typed) => updateAddress((now) => ({ ...now, [field]: typed }))}
      />
      <Divider />
    </>
  );
  // `isReq` doesn't depend on whether the place is filled. The state has it only where
  // `needsState` says so.
  const place = (kind: PlaceKind) => (
    <DetailSection
      title={text(`titles.${kind}`)}
      value={address[kind]}
      placeholderValue={translator('scenes.common.addtask.select')}
      isReq={marksMissing && (kind === 'country' || needsState(address))}
      isRightIcon
      onPress={() => setPicking(kind)}
    />
  );
  // States are narrowed to the chosen country. With none chosen, the list isn't filtered, and the
  // picked state can bring its country.
  const picker = (kind: PlaceKind) => {
    const table = kind === 'state' ? tables.States : tables.Countries;
    const chosen = address[kind];
    return (
      <SelectionListModal
        title={`${translator('global.select')} ${table.tableName}`}
        entityType={table}
        filter={kind === 'state' && address.country ? new Filter('countryID', address.country.id) : null}
        selectedItems={chosen && [chosen.id]}
        onClose={() => setPicking(null)}
        onChosen={([entry]) => {
          // Picking the same country again must stop here, or `changesBy` would take away the
          // state. It also covers closing an empty choice with nothing picked, as both ids are
          // undefined then.
          if (entry?.id === chosen?.id) return;
          void attempt(
            'AddressCard.choose',
            async () => {
              const changes = await changesBy(kind, entry);
              // The person may have typed on meanwhile.
              updateAddress((now) => ({ ...now, ...changes }));
            },
            tellReadFailure,
          );
        }}
      />
    );
  };

  return (
    <SectionCard title={text('addresssectiontitle')} isReq={isRequired}>
      {line('street1', true)}
      {line('street2', false)}
      {line('city', true)}
      {line('zip', false)}
      {place('state')}
      <Divider />
      {place('country')}
      {picking ? picker(picking) : null}
    </SectionCard>
  );
}
