/*
 * Draws the fields of an asset and reports changes without keeping any value itself. Each row
 * takes its value from `asset` and sends out only the columns that changed; the caller merges them
 * and passes the asset in again. The helpers `input` and `link` tie a column or a link to its row,
 * while custom fields have a callback of their own. The only state here is whether the additional
 * fields are shown.
 */
import { type PropsWithChildren, useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { CreateClientScreen } from '@/app/create/CreateClientScreen';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { Divided } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { type TextIn, textsOf } from '@/app/strings/translator';
import { CustomFieldListView } from '@/app/widgets/customfields/CustomFieldListView';
import { DefaultSelector } from '@/app/widgets/selectors/DefaultSelector';
import { ColumnType, type ColumnTypePair } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { FieldValueView } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import type { AssetWithLinks, LinkName } from './assetLinks';
import { LinkRow } from './LinkRow';

interface AssetFieldsProps {
  /**
   * Carries linked rows such as `client` beside their keys, because a selector needs the row it
   * shows as chosen.
   */
  asset: AssetWithLinks;
  /**
   * Null, undefined and an empty list all leave the section out.
   */
  customFields: readonly CustomFieldView[] | null | undefined;
  readOnly?: boolean;
  /**
   * Gets a part of the asset, such as the notes alone, and never the whole.
   */
  onChange: (changes: AnyRow) => void;
  onCustomFieldChange: (field: CustomFieldView, fieldValue: FieldValueView) => void;
}

type Label = TextIn<'scenes.common.addasset'>;
/**
 * The two columns left out hold lists, which a row for a single value can't edit.
 */
type TypedColumn = Exclude<keyof AssetRow, 'fileIDs' | 'assetGroupIDs'>;

const text = textsOf('scenes.common.addasset');

const Rows = ({ title, children }: PropsWithChildren<{ title: Label }>) => (
  <SectionCard title={text(title)}>
    <Divided>{children}</Divided>
  </SectionCard>
);

/** All that can be told of an asset, for its editor and for its review in a form. */
export function AssetFields({
  asset,
  customFields,
  readOnly = false,
  onChange,
  onCustomFieldChange,
}: AssetFieldsProps) {
  // Hiding the additional fields loses nothing that was typed, since their values are with the
  // caller.
  const [showsAll, setShowsAll] = useState(false);
  const { TEXT, INTEGER, REAL } = ColumnType;

  // `column` picks the value and also names the reported change, so a new value in the hours row
  // comes out under `hours` alone. `type` tells the row what kind of value to expect, and `unit`
  // adds a text beside it. Only the unit ID and the description are marked as required.
  const input = (label: Label, column: TypedColumn, type: ColumnTypePair, unit?: Label) => (
    <DetailCustomInputSection
      title={text(label)}
      value={asset[column]}
      valueType={type}
      isRequired={column === 'unitID' || column === 'description'}
      isEditable={!readOnly}
      onValueChanged={(value) => onChange({ [column]: value })}
    >
      {unit ? <Text style={[globalSS.fs3, globalSS.color_Gray700]}>{text(unit)}</Text> : null}
    </DetailCustomInputSection>
  );
  // `isBlocked` closes one row although the rest can be edited. The model uses it: without a make
  // there is nothing to choose it under.
  const link = (name: LinkName, isBlocked = false) => (
    <LinkRow name={name} asset={asset} disabled={readOnly || isBlocked} onChange={onChange} />
  );

  // A function, so that these rows are built only while they are shown. It is called and not drawn
  // as a component, because a component declared here would be a new one on each render, and a
  // field would lose the focus while someone types.
  const additionalFields = () => (
    <>
      <Rows title="categorization">
        {link('assetClass')}
        {link('assetGroup')}
        {link('region')}
        {link('location')}
      </Rows>
      <Rows title="identifiers">
        {input('serial', 'serialNumber', TEXT)}
        {input('vin', 'vin', TEXT)}
        {input('license', 'license', TEXT)}
        {input('registrationmonth', 'registrationMonth', INTEGER)}
      </Rows>
      <Rows title="usage">
        {input('mileskm', 'mileage', REAL)}
        {input('hours', 'hours', REAL)}
        {input('operationaldaysperyear', 'operationalDaysPerYear', REAL)}
        {input('operationalhoursperday', 'operationalHoursPerDay', REAL)}
      </Rows>
      <Rows title="associations">
        {link('responsibleEmployee')}
        {link('supervisorEmployee')}
        <DefaultSelector
          entityType={tables.Client}
          disabled={readOnly}
          selectedItems={asset.client?.clientID ? [asset.client] : null}
          createNewComponentScreen={(actions) => <CreateClientScreen {...actions} />}
          addModalToCreateNewComponentScreen
          onSelectionChanged={([client]) => {
            // An empty selection changes nothing. Key and row are reported together, since the
            // selector shows `asset.client` and would keep the old client if only the key changed.
            // For a client with the key c7, both `clientID` and the row's `id` become c7.
            if (client) onChange({ clientID: client.clientID, client: { ...client, id: client.clientID } });
          }}
        />
      </Rows>
      <Rows title="cost">
        {input('purchaseprice', 'cost', REAL)}
        {input('productionvalue', 'dependentProductionValue', REAL, 'perhour')}
        {input('fuelconsumption', 'fuelConsumption', INTEGER, 'galperhour')}
      </Rows>
      {customFields?.length ? (
        <SectionCard title={text('customfields')}>
          <CustomFieldListView
            customFieldData={customFields}
            fieldValueChangedEvent={readOnly ? undefined : onCustomFieldChange}
          />
        </SectionCard>
      ) : null}
    </>
  );

  // The rows up to the notes are there whatever `showsAll` says. Both required ones are among
  // them, so an asset can be completed without opening the rest.
  return (
    <View>
      <Rows title="generaltitle">
        {input('unitid', 'unitID', TEXT)}
        {input('description', 'description', TEXT)}
        {link('assetStatus')}
        {link('assetType')}
        {link('assetMake')}
        {link('assetModel', !asset.assetMakeID)}
        {input('yearmanufactured', 'yearManufactured', INTEGER)}
      </Rows>
      <SectionCard>
        <TextInput
          {...testProps(text('notes'))}
          multiline
          editable={!readOnly}
          placeholder={text('notes')}
          placeholderTextColor={globalStyles.colorGray600}
          value={asset.notes ?? ''}
          onChangeText={(notes) => onChange({ notes })}
          style={[
            globalSS.fs3,
            readOnly ? globalSS.color_label_disabled : globalSS.color_black,
            styles.notes,
            noOutline,
          ]}
        />
      </SectionCard>
      <Button
        text={text(showsAll ? 'hideadditionalfields' : 'showadditionalfields')}
        onPress={preventDoubleTap(() => setShowsAll(!showsAll))}
        style={globalSS.mb16}
      />
      {showsAll ? additionalFields() : null}
    </View>
  );
}

/**
 * Android centres the text of a tall field unless it is told to begin at the top.
 */
const styles = StyleSheet.create({
  notes: { minHeight: 96, paddingVertical: 12, paddingHorizontal: 0, textAlignVertical: 'top' },
});
