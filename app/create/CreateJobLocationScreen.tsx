/*
 * Creates a job location from a name, a description, an address and a pair of coordinates.
 * `stillRequired` looks at address and coordinates together, and its two flags both mark the cards
 * and hold back saving. Coordinates are kept as text while they are typed: each row cleans what
 * comes in before it reaches the state, and changes the look of the number only for display.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { shownNumber } from '@/app/strings/decimalMark';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { withDecimalPoint } from '@/app/kit/inputs/numbers';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import type { JobLocationRow } from '@/KorvaneLib/Database/tables/jobs/JobLocationsTable';
import { AddressCard } from './AddressCard';
import { EMPTY_ADDRESS } from './addresses';
import { createJobLocation } from './createEntities';
import { CreatePage, createText, FieldRow } from './fields';
import { stillRequired, typedCoordinate, type TypedCoordinates, withOtherSign } from './locationRules';

interface CreateJobLocationScreenProps {
  /** Gets the stored row with its state's name, and nothing when the person gives up. */
  onSubmit: (location?: JobLocationRow & { state?: string | null }) => void;
}

/** Makes a new place for jobs. Its caller gives it a window. */
export function CreateJobLocationScreen({ onSubmit }: CreateJobLocationScreenProps) {
  const user = useAppSelector((state) => state.currentUser);
  const [name, setName] = useState('');
  const [description, setDescription] = useState('');
  const [address, setAddress] = useState(EMPTY_ADDRESS);
  const [coordinates, setCoordinates] = useState<TypedCoordinates>({ latitude: '', longitude: '' });
  // Derived on each render and not stored, so the marks and the save button follow every
  // keystroke.
  const required = stillRequired(address, coordinates);
  const hasName = name.trim() !== '';

  // The row is spread first, so the `state` after it wins. Its name comes from the address in the
  // form and is undefined if no state was chosen.
  const [save] = useAction('CreateJobLocationScreen.save', async () =>
    onSubmit({
      ...(await createJobLocation({ name, description }, address, coordinates, user)),
      state: address.state?.name,
    }),
  );

  // The coordinates go together: with a latitude of 45 and no longitude, only the longitude row is
  // marked; with both empty, neither is. The update starts from `before`, so setting one keeps the
  // latest value of the other. This is called as a function, because a component declared here
  // would be a new one on each render, and its field would lose the focus.
  const coordinate = (which: keyof TypedCoordinates) => (
    <CoordinateRow
      name={which}
      value={coordinates[which]}
      isMissing={!coordinates[which] && Boolean(coordinates.latitude || coordinates.longitude)}
      onChange={(value) => setCoordinates((before) => ({ ...before, [which]: value }))}
    />
  );

  return (
    <CreatePage
      title={createText('createjobloctitle')}
      input={[name, description, address, coordinates]}
      canSave={hasName && !required.address && !required.gps}
      onSave={save}
      onCancel={() => onSubmit()}
    >
      <SectionCard title={createText('sectiontitles.info')}>
        <FieldRow
          placeholder={createText('placeholders.name')}
          value={name}
          isMissing={!hasName}
          onChangeText={setName}
        />
        <Divider />
        <FieldRow
          placeholder={createText('placeholders.description')}
          value={description}
          onChangeText={setDescription}
        />
      </SectionCard>
      <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mb16]}>
        {createText('infosectiondesc')}
      </Text>
      <AddressCard address={address} isRequired={required.address} updateAddress={setAddress} />
      <SectionCard title={createText('sectiontitles.gps')} isReq={required.gps}>
        {coordinate('longitude')}
        <Divider />
        {coordinate('latitude')}
      </SectionCard>
    </CreatePage>
  );
}

interface CoordinateRowProps {
  name: keyof TypedCoordinates;
  /**
   * The text as the state holds it, before `shownNumber`. While it is empty, there is no number
   * whose sign could be turned.
   */
  value: string;
  isMissing: boolean;
  onChange: (value: string) => void;
}

/**
 * Typed text passes `withDecimalPoint` first and `typedCoordinate` second. If the latter gives
 * null or undefined, `onChange` gets the old value again, so the refused text doesn't stay in the
 * field.
 */
function CoordinateRow({ name, value, isMissing, onChange }: CoordinateRowProps) {
  const label = createText(`placeholders.${name}`);
  return (
    <Row>
      <Row style={styles.label}>
        <FormRequiredView visible={isMissing} accessibilityLabel={`${label}-ReqView`} />
        <Text style={globalSS.fs3}>{label}</Text>
      </Row>
      <Pressable
        {...testProps(`${label} +/-`)}
        disabled={!value}
        onPress={() => onChange(withOtherSign(value))}
      >
        <Icon
          name={Images.PLUS_MINUS_VARIANT}
          size={20}
          color={value ? undefined : globalStyles.colorDisabled}
        />
      </Pressable>
      <View style={globalSS.flex1}>
        <FieldRow
          id={label}
          placeholder="##"
          // Of Android's keypads for numbers, only this has both a decimal mark and a minus.
          keyboardType="numeric"
          value={shownNumber(value)}
          onChangeText={(typed) => onChange(typedCoordinate(name, withDecimalPoint(typed)) ?? value)}
        />
      </View>
    </Row>
  );
}

/**
 * The least width lets the sign buttons of both rows stand in line, as long as neither label needs
 * more than 110.
 */
const styles = StyleSheet.create({ label: { minWidth: 110 } });
