/*
 * Tests the keeping of statements with an engine that makes plain objects. `compiled` holds those
 * not yet finalized, and getting the same object back means that it was used again.
 */
import { KeptStatements } from './KeptStatements';

interface Statement {
  sql: string;
}

function keep() {
  const compiled = new Set<Statement>();
  const statements = new KeptStatements<Statement>({
    prepare(sql) {
      const statement = { sql };
      compiled.add(statement);
      return statement;
    },
    finalize: (statement) => void compiled.delete(statement),
  });
  const use = (sql: string, ...values: string[]) =>
    statements.use(sql, values, async (statement) => statement);
  return { statements, compiled, use };
}

test('a statement is used again, but never by two at once or after it has failed', async () => {
  const { statements, compiled, use } = keep();
  const first = await use('a');
  // Both start before either has ended: one takes the kept statement, the other compiles its own.
  // One of the two is kept afterwards, so the count is 1.
  const [one, other] = await Promise.all([use('a'), use('a')]);
  expect(one).toBe(first);
  expect(other).not.toBe(first);
  expect(compiled.size).toBe(1);

  await expect(statements.use('a', [], () => Promise.reject(new Error('full')))).rejects.toThrow('full');
  expect(compiled.size).toBe(0);
});

test('what is kept stays small, and all of it goes at the end', async () => {
  const { statements, compiled, use } = keep();
  await use('a page of rows', 'x'.repeat(1_000_000));
  expect(compiled.size).toBe(0);

  const frequent = await use('frequent');
  // Three times as many as are kept. `frequent` survives because each use puts it back at the end
  // of the line, behind the rare ones.
  for (let count = 0; count < 300; count += 1) {
    await use(`rare ${count}`);
    expect(await use('frequent')).toBe(frequent);
  }
  expect(compiled.size).toBe(100);
  await statements.clear();
  expect(compiled.size).toBe(0);
});
