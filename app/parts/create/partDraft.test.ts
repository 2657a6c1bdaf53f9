/*
 * Checks which problem of a draft is reported, and what is found in the database after a part is
 * saved.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { createPartValidator, EMPTY_PART, type PartDraft, saveNewPart } from './partDraft';

withDatabase();

/**
 * Every entry has the same name, so a mix-up of ids can't be hidden by matching names.
 */
const entry = (id: string) => ({ id, name: 'Same name' });
/**
 * Complete and valid, so each case below breaks only what it names. The spaces around the name
 * show that saving trims it.
 */
const draft: PartDraft = {
  ...EMPTY_PART,
  name: ' Belt ',
  number: 'B-1',
  partQuantity: '2.5',
  partUoM: entry('each'),
  location: entry('main'),
  subLocations: [entry('aisle'), entry('shelf')],
};

// The first case lacks both name and number, which pins down that the name is reported first. A
// quantity of 0 is accepted.
test.each<[Partial<PartDraft>, string | null]>([
  [{ name: ' ', number: '' }, 'validatenamemessage'],
  [{ number: '' }, 'validatenumbermessage'],
  [{ partQuantity: '.' }, 'validatequantitymessage'],
  [{ partUoM: undefined }, 'validateuommessage'],
  [{ location: undefined }, 'validatelocationmessage'],
  [{ partQuantity: '0' }, null],
])('a new part with %j lacks %s', (changes, problem) => {
  expect(createPartValidator({ ...draft, ...changes })).toBe(problem);
});

test('the first stock lies in the innermost area, and a cost that is no number is none', async () => {
  const { productID } = await saveNewPart({ ...draft, partCost: '-' }, 'me');
  expect(await tables.Products.getProductDetails(productID)).toMatchObject({
    name: 'Belt',
    price: null,
    quantityInStock: 0,
    totalAvailable: 2.5,
  });
  expect(await tables.StockroomPartTable.getFilteredStockroomPart(productID, 'main', 'shelf')).toHaveLength(
    1,
  );
});
