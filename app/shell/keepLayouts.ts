/** Android keeps the measures of covered screens. */
export function keepLayouts(): void {}
