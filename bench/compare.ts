const ROUNDS = 15;

async function time(work: () => Promise<unknown>): Promise<number> {
  const start = process.hrtime.bigint();
  await work();
  return Number(process.hrtime.bigint() - start) / 1e6;
}

const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

/** Prints how long our way takes against the bare one. They take turns, so that both meet the same machine. */
export async function compare(
  what: string,
  {
    ours,
    bare,
    goal,
    rounds = ROUNDS,
  }: { ours: () => Promise<unknown>; bare: () => Promise<unknown>; goal: number; rounds?: number },
): Promise<void> {
  await ours();
  await bare();
  const times: { ours: number[]; bare: number[] } = { ours: [], bare: [] };
  for (let round = 0; round < rounds; round += 1) {
    times.ours.push(await time(ours));
    times.bare.push(await time(bare));
  }
  const [our, their] = [median(times.ours), median(times.bare)];
  process.stdout.write(
    `${what}: ${(our / their).toFixed(2)} times (goal: at most ${goal}), ` +
      `${our.toFixed(1)} ms against ${their.toFixed(1)} ms\n`,
  );
}
