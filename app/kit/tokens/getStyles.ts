/** The parts of a component in their own styles, each with the caller's changes laid over it. */
export function getStyles<Parts extends { [Part in keyof Parts]: object }>(
  base: Parts | null | undefined,
  overrides: { readonly [Part in keyof Parts]?: object } | null = {},
): Parts {
  return Object.fromEntries(
    Object.entries<object>(base ?? {}).map(([part, style]) => [
      part,
      { ...style, ...overrides?.[part as keyof Parts] },
    ]),
  ) as Parts;
}
