/** Marks an element for tests and screen readers alike. Spread it onto the element. */
export function testProps(id?: string | null): { testID?: string; accessibilityLabel?: string } {
  return id ? { testID: id, accessibilityLabel: id } : {};
}
