/*
 * Reads the app's source text once, on import, and takes from it the names of components, those of
 * them that draw a screen or window, and the app's own words with their English. Regular
 * expressions do the work, so the results follow how the code is laid out.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { enStrings } from '@/app/strings/en';
import { esStrings } from '@/app/strings/es';
import { frStrings } from '@/app/strings/fr';
import { supplement } from '@/app/strings/supplement';

const APP = join(__dirname, '..', '..', 'app');

const files = readdirSync(APP, { recursive: true, encoding: 'utf8' })
  .filter((path) => /\.tsx?$/.test(path) && !/\.test\.|^gallery|^strings/.test(path))
  .map((path) => ({ path, code: readFileSync(join(APP, path), 'utf8') }));

/**
 * The lookahead splits before each unindented declaration and keeps its first line, so a body runs
 * up to the next such declaration.
 */
const declarations = files.flatMap(({ path, code }) =>
  code.split(/^(?=(?:export )?(?:function|const|class) )/m).flatMap((body) => {
    // A capital and a later small letter are needed: `PartList` counts, a constant like `KEPT`
    // doesn't.
    const name = /^(?:export )?\w+ ([A-Z][a-z]\w*|[A-Z]+[a-z]\w*)/.exec(body)?.[1];
    return name && path.endsWith('x') ? [{ name, path, body }] : [];
  }),
);

/** The names of the app's own components. */
export const components = declarations.map(({ name }) => name);

/** Those of them that draw a screen or a window. */
export const places = declarations
  .filter(({ path }) => !path.startsWith('kit'))
  .filter(({ body }) =>
    /<(Page|FormModalHeader|Render\w+Page|RenderModalView|\w*(Stack|Modal)Window)\s|<Page>/.test(body),
  )
  .map(({ name }) => name);

function pairs(table: object, english: object): [string, string][] {
  return Object.entries(table).flatMap(([key, text]: [string, unknown]): [string, string][] => {
    // A key that English lacks stands as its own English.
    const partner = (english as Record<string, unknown>)[key] ?? text;
    return typeof text === 'string' ? [[text, String(partner)]] : pairs(text as object, partner as object);
  });
}

const literals = files.flatMap(({ code }) =>
  [...code.matchAll(/(['"])([\w -]{2,40})\1/g)].map((match) => match[2]!),
);

/**
 * Order matters for `ownWords`: a later pair replaces an earlier one, so a table's English wins
 * over a literal paired with itself.
 */
const texts = [
  ...literals.map((text): [string, string] => [text, text]),
  ...[esStrings, frStrings, enStrings].flatMap((table) => pairs(table, enStrings)),
  ...Object.values(supplement).flatMap((languages) =>
    Object.values(languages).map((text): [string, string] => [text, languages.en]),
  ),
].filter(([text]) => text.trim());

/** The app's own words and test ids, each with its English. All else on a screen is data. */
export const ownWords = new Map(texts.map(([text, english]) => [text.trim().toLowerCase(), english]));

/** An English text in all languages. */
export const inAllLanguages = (wanted: string): string[] =>
  texts.filter(([, english]) => english.toLowerCase() === wanted.toLowerCase()).map(([text]) => text);
