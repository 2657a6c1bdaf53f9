/** The address that a public code stands for; null for a text that is no web page. What is encoded already stays so. */
export function portalAddress(code: string): string | null {
  const address = code.trim();
  return /^https?:\/\//i.test(address) ? encodeURI(address).replace(/%25([\da-f]{2})/gi, '%$1') : null;
}
