/*
 * Drives the asset editor and the asset profile against a test database and checks what reaches
 * the screen, the callbacks and the tables. `beforeEach` stores two makes, a model, a place and
 * two assets, to which the tests add rows of their own. The helpers wait for the screen before
 * they act, because the components read asynchronously. Tests that save wait for `onSave` before
 * they read the tables back.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { withDatabase } from '@/testing/withDatabase';
import { getAssetProfileData, processAssetProfileData } from './assetProfile/assetProfileData';
import { FormAssetProfileView } from './assetProfile/FormAssetProfileView';
import { CreateNewAsset } from './CreateNewAsset';

// Called ahead of `beforeEach`, so that hooks it registers run first; the rows below need the
// database.
withDatabase();
// The tests press buttons in quick succession, and none of these presses may be dropped as a
// double tap.
doubleTap.interval = 0;

/**
 * Has a make and a model of that make, so that a change of make has a model to take away.
 */
const pump = {
  assetID: 'pump',
  unitID: 'P-1',
  description: 'Pump',
  hours: '10',
  assetMakeID: 'make',
  assetModelID: 'model',
};

beforeEach(async () => {
  await tables.AssetMake.saveData([
    { assetMakeID: 'make', name: 'Hartmann' },
    { assetMakeID: 'other', name: 'Okoro' },
  ]);
  await tables.AssetModel.saveData([{ assetModelID: 'model', assetMakeID: 'make', name: 'H 20' }]);
  await tables.Location.saveData([{ locationID: 'yard', name: 'Yard' }]);
  await tables.Asset.saveData([
    pump,
    { assetID: 'fan', unitID: 'F-1', description: 'Fan', locationID: 'yard' },
  ]);
});

/** The header's "Add" comes before that of the attachments. */
const press = async (id: string) => {
  // Being on the screen isn't enough: the save button stays disabled until the asset and its
  // custom fields are read. The button is looked up again for the press, as a render may have
  // replaced it meanwhile.
  await waitFor(() => expect(screen.getAllByTestId(id)[0]).toBeEnabled());
  fireEvent.press(screen.getAllByTestId(id)[0]!);
};
const type = async (id: string, text: string) => fireEvent.changeText(await screen.findByTestId(id), text);
/**
 * Without a filter, so an entry for any asset counts.
 */
const history = () => DatabaseBase.getFilteredData({ table: tables.AssetLocation });

/**
 * Answers the alert once its text is right, so that the next step doesn't start under an open one.
 */
async function expectAlert(message: string) {
  await waitFor(() => expect(currentAlert()?.message).toBe(message));
  answerAlert(currentAlert()!, null);
}

test('an edit keeps what a download brought meanwhile; another make takes the model away', async () => {
  const onSave = jest.fn();
  render(<CreateNewAsset assetID="pump" onSave={onSave} />);
  await press('Make Tab');
  fireEvent.press(await screen.findByText('Okoro'));
  await waitFor(() => expect(screen.queryByText('H 20')).not.toBeOnTheScreen());
  // Plays the download: the editor was opened with hours of 10 and no place. If the save wrote
  // back everything it had read, the 12 and the yard would be lost.
  await tables.Asset.saveData([{ ...pump, hours: '12', locationID: 'yard' }]);
  await type('Description', 'Feed pump');
  await press('Save');
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  expect(await tables.Asset.getEntity('pump')).toMatchObject({
    description: 'Feed pump',
    assetMakeID: 'other',
    assetModelID: null,
    hours: '12',
    locationID: 'yard',
  });
  // The place came with the download and not from the edit, so saving adds no entry.
  expect(await history()).toEqual([]);
});

test('another group takes the place of the one on the screen, and the others stay', async () => {
  await tables.AssetGroups.saveData(
    ['Shop', 'Station 7', 'Yard'].map((description) => ({ assetGroupID: description, description })),
  );
  // The key is written `shop` here and `Shop` in the group's own row. The save must still find it:
  // `shop, Station 7` becomes `Yard, Station 7`, with the new group in the old one's position.
  await tables.Asset.saveData([{ ...pump, assetGroupIDs: ['shop', 'Station 7'] }]);
  await tables.AssetGroupAssetTable.saveData([
    { assetGroupAssetID: '1', assetID: 'pump', assetGroupID: 'Shop' },
  ]);
  const onSave = jest.fn();
  render(<CreateNewAsset assetID="pump" onSave={onSave} />);
  await press('Show Additional Fields');
  await screen.findByText('Shop');
  await press('Asset Group Tab');
  fireEvent.press(await screen.findByText('Yard'));
  await waitFor(() => expect(screen.queryByText('Shop')).not.toBeOnTheScreen());
  await press('Save');
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  expect(JSON.parse(String((await tables.Asset.getEntity('pump'))?.assetGroupIDs))).toEqual([
    'Yard',
    'Station 7',
  ]);
  // The table and the profile each work out the asset's group, and both must name the new one.
  expect(await tables.Asset.getAssetData('pump')).toMatchObject({ assetGroup: { name: 'Yard' } });
  expect(await getAssetProfileData('pump')).toMatchObject({ assetGroup: { name: 'Yard' } });
});

test('a new asset is checked, hidden fields too, and begins its history of places', async () => {
  const onSave = jest.fn();
  render(<CreateNewAsset onSave={onSave} />);
  await type('Unit ID', 'N-1');
  // Blanks alone don't count as a description.
  await type('Description', '  ');
  await press('Add');
  await expectAlert('Description is required for asset');
  await type('Description', 'New');
  await press('Show Additional Fields');
  await type('Registration Month', '13');
  // Takes the month off the screen before the save, to show that the check works on the draft and
  // not on the visible fields.
  await press('Hide Additional Fields');
  await press('Add');
  await expectAlert('Registration Month cannot be greater than 12.');
  await press('Show Additional Fields');
  await type('Registration Month', '12');
  await press('Add');
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  // No place was chosen, yet the history begins with an entry, whose place is null.
  expect(await history()).toMatchObject([{ assetID: onSave.mock.calls[0][0].assetID, locationID: null }]);
  expect(await tables.AssetGroups.countUngroupedAssets()).toBe(1);
});

test('what was typed into a custom field stays where the next type has it, too', async () => {
  await tables.AssetType.saveData([{ assetTypeID: 'crane', name: 'Crane' }]);
  await tables.CustomFields.saveData([
    { customFieldID: 'paint', name: 'Paint', dataType: 'text' },
    { customFieldID: 'reach', name: 'Reach', dataType: 'text' },
  ]);
  // The first condition names no type, so Paint is there from the start. The second is tied to
  // `crane`, so Reach appears only after that type is chosen, which reads the fields anew while
  // Paint already holds a value.
  await tables.CustomFieldConditions.saveData([
    { customFieldConditionID: '1', customFieldID: 'paint', entityTypeID: 150 },
    {
      ...{ customFieldConditionID: '2', customFieldID: 'reach', entityTypeID: 150 },
      ...{ conditionalEntityTypeID: '190', conditionID: 'crane' },
    },
  ]);
  const onSave = jest.fn();
  render(<CreateNewAsset assetID="pump" onSave={onSave} />);
  await press('Show Additional Fields');
  await type('Paint', 'red');
  await press('Type Tab');
  fireEvent.press(await screen.findByText('Crane'));
  await type('Reach', '12');
  await press('Save');
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  const values = await tables.FieldValues.getFieldValueViews('pump');
  expect(values.map(({ value }) => value).sort()).toEqual(['12', 'red']);
});

test('names are taken whatever their case and blanks; those of models only under their make', async () => {
  await tables.AssetType.saveData([{ assetTypeID: 'type', name: 'Pump ' }]);
  const { AssetType, AssetMake, AssetModel } = tables;
  // The stored type name ends in a blank and the question begins with one. `H 20` belongs to
  // `make`, so it is taken under `MAKE` and free under `other`.
  const answers = [
    AssetType.hasName(' pump'),
    AssetMake.hasName('OKORO'),
    AssetModel.hasName('h 20', 'MAKE'),
    AssetModel.hasName('h 20', 'other'),
  ];
  expect(await Promise.all(answers)).toEqual([true, true, true, false]);
});

test("a review shows the answer's values and reports edits; another asset starts from its row; nothing is stored", async () => {
  const assetData = { ...(await getAssetProfileData('pump')), description: 'As reviewed' };
  const onChange = jest.fn();
  // The key differs from the stored one only in case, so the given data must still count as this
  // asset's.
  render(<FormAssetProfileView assetID="PUMP" assetData={assetData} onChange={onChange} />);
  await type('Notes', 'Leaks');
  // The first call comes on opening and lists no changed columns; the second lists the one that
  // was edited.
  expect(onChange.mock.calls).toMatchObject([
    [{ notes: null }, []],
    [{ description: 'As reviewed', notes: 'Leaks' }, ['notes']],
  ]);

  // The data is still the pump's and doesn't fit the fan, so the values must come from the fan's
  // row.
  screen.rerender(<FormAssetProfileView assetID="fan" assetData={assetData} onChange={onChange} />);
  await waitFor(() => expect(onChange).toHaveBeenCalledTimes(3));
  expect(onChange.mock.calls[2]).toMatchObject([
    { unitID: 'F-1', notes: null, assetMake: null, assetGroupAssets: [null] },
    [],
  ]);
  expect(await tables.Asset.getEntity('pump')).toMatchObject({ description: 'Pump', notes: null });
});

test('a profile from the server gets its numbers, names and field values back', async () => {
  // Imitates an answer whose numbers are text, whose employee has no joined name and whose field
  // values are flat.
  const stored = JSON.stringify({
    ...(await getAssetProfileData('fan')),
    cost: '12.50',
    yearManufactured: '2019',
    criticality: 0,
    supervisorEmployee: { firstName: 'Ann', lastName: 'Lee' },
    customFields: [{ customFieldID: 'paint', fieldValueID: 'v', itemID: 'fan', value: 'red' }],
  });
  expect(await processAssetProfileData(JSON.parse(stored))).toMatchObject({
    cost: 12.5,
    yearManufactured: 2019,
    criticality: null,
    supervisorEmployee: { name: 'Ann Lee' },
    location: { name: 'Yard' },
    customFields: [
      { fieldValue: { customFieldID: 'paint', fieldValueID: 'v', itemID: 'fan', value: 'red' } },
    ],
  });
});
