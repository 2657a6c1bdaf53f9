/*
 * Collects what is needed to store a new client and hands the stored row to the caller. Name,
 * contact details and address live in local state, which the fields write to and the page gets
 * back as `input`. The save button opens once there is a name that isn't blank, a phone number and
 * an address that is either empty or complete. The details are checked after that, when it is
 * pressed.
 */
import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import type { CreateNewScreenProps } from '@/app/widgets/pickers/SelectionListAdvanced';
import type { ClientRow } from '@/KorvaneLib/Database/tables/jobs/ClientTable';
import { AddressCard } from './AddressCard';
import { EMPTY_ADDRESS, isAddressIncomplete } from './addresses';
import { type ContactDetails, createClient } from './createEntities';
import { ContactField, CreatePage, createText, FieldRow } from './fields';
import { validateContactDetails } from './validateContactDetails';

/** The content of a window, which the caller closes when either callback comes. */
export function CreateClientScreen({ onSave, onCancel }: CreateNewScreenProps<ClientRow>) {
  const [name, setName] = useState('');
  const [details, setDetails] = useState<ContactDetails>({ phone: '', email: '' });
  const [address, setAddress] = useState(EMPTY_ADDRESS);
  const [save] = useAction('CreateClientScreen.save', async () => {
    // A failed check ends the save without calling `onSave`, so the window stays open with what
    // was typed.
    if (validateContactDetails(details)) onSave(await createClient(name, details, address));
  });

  const nameTitle = createText('sectiontitles.clientname');
  // An untouched address isn't incomplete and doesn't hold back saving, but a street alone is, for
  // want of a city and a country.
  const isIncomplete = isAddressIncomplete(address);
  return (
    <CreatePage
      title={createText('createclienttitle')}
      input={[name, details, address]}
      canSave={Boolean(name.trim() && details.phone) && !isIncomplete}
      onSave={save}
      onCancel={onCancel}
    >
      <SectionCard title={nameTitle}>
        <FieldRow
          id={`${nameTitle} Field`}
          placeholder={createText('placeholders.clientnameexample')}
          value={name}
          isMissing={!name.trim()}
          onChangeText={setName}
        />
      </SectionCard>
      <SectionCard title={createText('sectiontitles.contact')}>
        <ContactField field="phone" details={details} onChange={setDetails} isMissing={!details.phone} />
        <Divider />
        <ContactField field="email" details={details} onChange={setDetails} />
      </SectionCard>
      <AddressCard address={address} isRequired={isIncomplete} updateAddress={setAddress} />
    </CreatePage>
  );
}
