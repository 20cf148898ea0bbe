/** What people call somebody: "Mira" for "Mira Vale", but not "The" for "The Archivist". */
export function callName(name: string): string {
  const [first = '', ...others] = name.trim().split(/\s+/);
  return others.length > 0 && first.length < 4 ? name.trim() : first;
}

/** Removes the companion's name from before her words, where some models write it. */
export const withoutOwnName = (line: string, name: string): string =>
  [name, callName(name)].reduce(
    (said, own) => (own && said.startsWith(`${own}:`) ? said.slice(own.length + 1).trim() : said),
    line,
  );
