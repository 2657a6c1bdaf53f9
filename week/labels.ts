/** Labels that lie in the drawer. The office may have printed one without a phone knowing it yet. */
export const labels = [1, 2, 3].map((digit) => `1abe1000-0000-4000-8000-00000000000${digit}`);

/** What a scan of the label reads. */
export const codeOf = (labelID: string): string => `https://app.sample.test/r2/${labelID}`;
