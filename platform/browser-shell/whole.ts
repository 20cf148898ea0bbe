/** Fails where Electron does: it takes a place or a size in whole numbers only, and not -0. */
export function requireWhole(area: object): void {
  for (const [name, value] of Object.entries(area)) {
    const isWhole = Number.isInteger(value) && !Object.is(value, -0);
    if (!isWhole) throw new TypeError(`${name} is no whole number: ${value}`);
  }
}
