import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { portalAddress, unlinkCode } from './scanCodes';

withDatabase();

test.each([
  ['https://codes.test/a b', 'https://codes.test/a%20b'],
  ['https://codes.test/a%20b', 'https://codes.test/a%20b'],
  ['tel:5551234', null],
])('the portal of %s', (code, address) => {
  expect(portalAddress(code)).toBe(address);
});

test('a code is unlinked only while it names this asset', async () => {
  await tables.Identifiers.saveEntitiesLocally([
    { identifierID: 'i', code: 'QR', entityID: 'b', entityTypeID: 150 },
  ]);
  await unlinkCode('i', 'a');
  expect(await tables.Identifiers.getEntity('i')).toMatchObject({ entityID: 'b' });
  await unlinkCode('i', 'b');
  expect(await tables.Identifiers.getEntity('i')).toMatchObject({
    code: 'QR',
    entityID: null,
    entityTypeID: null,
  });
});
