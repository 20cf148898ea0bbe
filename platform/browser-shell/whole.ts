/** Throws if a place or size has fractions or -0, like Electron. */
export function requireWhole(area: object): void {
  for (const [name, value] of Object.entries(area)) {
    const isWhole = Number.isInteger(value) && !Object.is(value, -0);
    if (!isWhole) throw new TypeError(`${name} is no whole number: ${value}`);
  }
}
