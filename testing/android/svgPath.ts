import { createElement } from 'react';

// Stands in for the native path of react-native-svg. `PathParser.java` throws at what it can't read, and ends the app.

const NUMBER = /\s*[+-]?(?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?\s*,?/y;
const FLAG = /\s*[01],?\s*/y;

const numbers = (count: number): RegExp[] => Array<RegExp>(count).fill(NUMBER);

const inputs: Record<string, readonly RegExp[]> = {
  ...{ m: numbers(2), l: numbers(2), t: numbers(2), h: numbers(1), v: numbers(1), z: [] },
  ...{ c: numbers(6), s: numbers(4), q: numbers(4), a: [...numbers(3), FLAG, FLAG, ...numbers(2)] },
};

function canBeRead(path: string): boolean {
  let at = 0;
  const take = (pattern: RegExp): string | undefined => {
    pattern.lastIndex = at;
    const found = pattern.exec(path)?.[0];
    at += found?.length ?? 0;
    return found;
  };
  const takeInput = (pattern: RegExp) => {
    const found = take(pattern);
    return found !== undefined && Number.isFinite(Math.fround(parseFloat(found)));
  };
  let command = '';
  for (take(/\s*/y); at < path.length; take(/\s*/y)) {
    const next = take(/[a-z]/iy)?.toLowerCase();
    if (!command && next !== 'm') return false;
    command = next ?? command;
    // Numbers alone repeat the command before them; a closed path has none to repeat.
    if (!inputs[command] || (!next && command === 'z')) return false;
    if (!inputs[command]!.every(takeInput)) return false;
  }
  return true;
}

const refused: string[] = [];

export function RNSVGPath(props: { d?: string }) {
  if (!canBeRead(props.d ?? '')) refused.push(props.d!);
  return createElement('RNSVGPath', props);
}

/** At the end of a test, since a screen catches what fails while it is drawn. */
export function expectReadablePaths(): void {
  const paths = refused.splice(0);
  if (paths.length > 0) throw new Error(`Android would end the app at these paths: ${paths.join('; ')}`);
}
