/*
 * Collects a new region and creates it on save. The name and two switches are always shown;
 * address and contact details appear only while the region doesn't use the company's information.
 * That same switch decides whether a half typed address holds back saving. `onSubmit` is the one
 * way out, with the created region or, on cancel, with nothing.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useAction } from '@/app/kit/hooks/useAction';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { StatedSwitchRow } from '@/app/kit/rows/SwitchRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import type { RegionRow } from '@/KorvaneLib/Database/tables/reference/RegionTable';
import { AddressCard } from './AddressCard';
import { EMPTY_ADDRESS, isAddressIncomplete } from './addresses';
import { type ContactDetails, createRegion } from './createEntities';
import { ContactField, CreatePage, createText, FieldRow } from './fields';
import { validateContactDetails } from './validateContactDetails';

/**
 * Stands between the cards and not in them, and takes text that is already translated.
 */
const Note = ({ text }: { text: string }) => (
  <Text style={[globalSS.fs2point5, globalSS.color_Gray700, styles.note]}>{text}</Text>
);

/** The content of a window, which the caller closes when the callback comes: without a region, if the person gives up. */
export function CreateRegionScreen({ onSubmit }: { onSubmit: (region?: RegionRow) => void }) {
  const [name, setName] = useState('');
  // On at first, so that a name is enough to open the save button.
  const [useCompanyInfo, setUseCompanyInfo] = useState(true);
  // Kept here and not in the card, which goes away with the switch: an address typed earlier is
  // back when the card is shown again.
  const [address, setAddress] = useState(EMPTY_ADDRESS);
  // One object for all four contact fields, each of which gets the whole of it and `setDetails`.
  const [details, setDetails] = useState<ContactDetails>({ phone: '', fax: '', email: '', website: '' });
  const [autoAssignCrew, setAutoAssignCrew] = useState(false);
  const [save] = useAction('CreateRegionScreen.save', async () => {
    // Leaves the window open with what was typed. Calling `onSubmit` without a region would mean
    // that the person gave up.
    if (!validateContactDetails(details)) return;
    onSubmit(await createRegion({ name, useCompanyInfo }, address, details, autoAssignCrew));
  });

  // Counts only while the address card is shown; otherwise a city left in a hidden card would
  // block saving with no mark to tell why. With the card shown, an empty address passes and a city
  // alone doesn't.
  const addressIncomplete = !useCompanyInfo && isAddressIncomplete(address);
  return (
    <CreatePage
      title={translator('scenes.jobs.createjob.createregion')}
      input={[name, useCompanyInfo, address, details, autoAssignCrew]}
      canSave={name.trim() !== '' && !addressIncomplete}
      onSave={save}
      onCancel={() => onSubmit()}
    >
      <SectionCard title={createText('sectiontitles.info')}>
        <FieldRow
          placeholder={createText('placeholders.name')}
          value={name}
          isMissing={!name.trim()}
          onChangeText={setName}
        />
        <Divider />
        <StatedSwitchRow
          label={createText('titles.usecompanyinfo')}
          value={useCompanyInfo}
          onValueChange={setUseCompanyInfo}
        />
      </SectionCard>
      <Note text={createText('regioninfosectiondesc')} />
      {useCompanyInfo ? null : (
        <>
          <AddressCard address={address} isRequired={addressIncomplete} updateAddress={setAddress} />
          <SectionCard title={createText('sectiontitles.contactinfo')}>
            <ContactField field="phone" details={details} onChange={setDetails} />
            <Divider />
            <ContactField field="fax" details={details} onChange={setDetails} />
            <Divider />
            <ContactField field="email" details={details} onChange={setDetails} />
            <Divider />
            <ContactField field="website" details={details} onChange={setDetails} />
          </SectionCard>
        </>
      )}
      <SectionCard title={createText('sectiontitles.settings')}>
        <StatedSwitchRow
          label={createText('titles.autoassigncrew')}
          value={autoAssignCrew}
          onValueChange={setAutoAssignCrew}
        />
      </SectionCard>
      <Note text={createText('autoassigncrewdesc')} />
    </CreatePage>
  );
}

// It belongs to the card above it.
const styles = StyleSheet.create({ note: { marginTop: -8, marginBottom: 20 } });
