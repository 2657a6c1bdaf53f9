/*
 * Collects a new contact for a given client and answers through one callback, with the stored row
 * after a save or with nothing on cancel. The typed state feeds the fields, their marks and the
 * condition for saving: a name that isn't blank, and a phone number or an email. On save the
 * details are checked before the contact is created with the ids of the client and the current
 * user.
 */
import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { useAppSelector } from '@/app/store/hooks';
import type { ContactRow } from '@/KorvaneLib/Database/tables/jobs/ContactsTable';
import { type ContactDetails, createContact } from './createEntities';
import { ContactField, CreatePage, createText, FieldRow } from './fields';
import { validateContactDetails } from './validateContactDetails';

interface CreateContactScreenProps {
  client: { id: string };
  /** Gets nothing when the person gives up. */
  onSubmit: (contact?: ContactRow) => void;
}

/** The content of a window, which the caller closes when the callback comes. */
export function CreateContactScreen({ client, onSubmit }: CreateContactScreenProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const [name, setName] = useState('');
  const [details, setDetails] = useState<ContactDetails>({ phone: '', email: '' });
  const [save] = useAction('CreateContactScreen.save', async () => {
    // Nothing is submitted after a failed check: an empty call would tell the caller that the
    // person gave up.
    if (validateContactDetails(details))
      onSubmit(await createContact({ ...details, name }, client.id, { userID }));
  });

  // One way to reach the person is enough. With a phone number and no email this is false, and
  // neither field is marked.
  const isUnreachable = !details.phone && !details.email;
  return (
    <CreatePage
      title={createText('createcontacttitle')}
      input={[name, details]}
      canSave={name.trim() !== '' && !isUnreachable}
      onSave={save}
      onCancel={() => onSubmit()}
    >
      <SectionCard>
        <FieldRow
          label={createText('titles.name')}
          placeholder={createText('placeholders.nameexample')}
          value={name}
          isMissing={!name.trim()}
          onChangeText={setName}
        />
        <Divider />
        <ContactField field="phone" details={details} onChange={setDetails} isMissing={isUnreachable} />
        <Divider />
        <ContactField field="email" details={details} onChange={setDetails} isMissing={isUnreachable} />
      </SectionCard>
    </CreatePage>
  );
}
