/** Whose phones they are, and under which names they sign in. */
export const people: Readonly<Record<string, string>> = { Zoë: 'tech@sample.test', Seán: 'lead@sample.test' };
