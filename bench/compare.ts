const ROUNDS = 15;

/** A missed goal fails its file at the end, so that the figures after it are still taken. */
const missed: string[] = [];
afterAll(() => {
  if (missed.length > 0) throw new Error(`Goals missed:\n${missed.join('\n')}`);
});

export async function time(work: () => Promise<unknown>): Promise<number> {
  const start = process.hrtime.bigint();
  await work();
  return Number(process.hrtime.bigint() - start) / 1e6;
}

const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

interface Sides<Result> {
  ours: () => Promise<Result>;
  bare: () => Promise<Result>;
  goal: number;
  rounds?: number;
}

/** Prints how long our way takes against the bare one. They take turns, so that both meet the same machine. */
export const compare = (what: string, { ours, bare, ...rest }: Sides<unknown>): Promise<void> =>
  compareMeasured(what, { ours: () => time(ours), bare: () => time(bare), ...rest });

/** For sides that measure their milliseconds themselves. */
export async function compareMeasured(
  what: string,
  { ours, bare, goal, rounds = ROUNDS }: Sides<number>,
): Promise<void> {
  await ours();
  await bare();
  const times: { ours: number[]; bare: number[] } = { ours: [], bare: [] };
  for (let round = 0; round < rounds; round += 1) {
    times.ours.push(await ours());
    times.bare.push(await bare());
  }
  const [our, their] = [median(times.ours), median(times.bare)];
  const ratio = (our / their).toFixed(2);
  const line = `${what}: ${ratio} times (goal: at most ${goal}), ${our.toFixed(1)} ms against ${their.toFixed(1)} ms`;
  const isMet = Number(ratio) <= goal;
  if (!isMet) missed.push(line);
  process.stdout.write(`${isMet ? '' : 'MISSED '}${line}\n`);
}
