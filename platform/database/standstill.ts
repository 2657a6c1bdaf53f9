/** How many portions of writing are open, in all databases. */
let open = 0;
const isStill: (() => void)[] = [];
let held: Promise<void> | null = null;
let letGo = () => {};

/** Waits until nothing is half written. Whatever wants to write from then on waits for `resumeWriting`. */
export async function holdWriting(): Promise<void> {
  held ??= new Promise((resolve) => (letGo = resolve));
  if (open > 0) await new Promise<void>((resolve) => isStill.push(resolve));
}

export function resumeWriting(): void {
  held = null;
  letGo();
}

/** Every transaction of the app is begun and ended in here. */
export async function whileWriting<T>(work: () => Promise<T>): Promise<T> {
  while (held) await held;
  open += 1;
  try {
    return await work();
  } finally {
    open -= 1;
    if (open === 0) for (const tell of isStill.splice(0)) tell();
  }
}
