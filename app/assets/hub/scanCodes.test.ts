/*
 * Checks how a scanned code becomes a web address, and that unlinking touches only links to the
 * given entity, against a database set up by withDatabase.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { portalAddress } from './scanCodes';

withDatabase();

// A space is encoded once, an existing %20 isn't encoded again, and a tel link gives null.
test.each([
  ['https://codes.test/a b', 'https://codes.test/a%20b'],
  ['https://codes.test/a%20b', 'https://codes.test/a%20b'],
  ['tel:5551234', null],
])('the portal of %s', (code, address) => {
  expect(portalAddress(code)).toBe(address);
});

test('a code is unlinked from what the person saw, however often it is linked to that', async () => {
  await tables.Identifiers.saveEntitiesLocally([
    { identifierID: 'i', code: 'QR', entityID: 'b', entityTypeID: 150 },
    { identifierID: "a colleague's", code: 'https://codes.test/qr', entityID: 'B', entityTypeID: 150 },
    { identifierID: 'other', code: 'other', entityID: 'b', entityTypeID: 150 },
  ]);
  // The code is linked to b, so unlinking it from a changes nothing.
  await tables.Identifiers.unlinkCode('i', 'a');
  expect(await tables.Identifiers.getEntity('i')).toMatchObject({ entityID: 'b' });
  await tables.Identifiers.unlinkCode('i', 'b');
  expect(await tables.Identifiers.getEntity('i')).toMatchObject({
    code: 'QR',
    entityID: null,
    entityTypeID: null,
  });
  // The colleague's row differs in letter case and in being a full address, yet it loses its link
  // too.
  expect(await tables.Identifiers.getIdentifierByCode('https://codes.test/QR')).toBeNull();
  expect(await tables.Identifiers.getIdentifierByCode('other')).toMatchObject({ entityID: 'b' });
});
