const ATTRIBUTE = /(?:"[^"]*"?|\\.|[^,;+"\\])+/gs;
const KEY_AND_VALUE = /^((?:"[^"]*"|\\.|[^="\\])*)=(.*)$/s;
const MARKED = /"([^"]*)"?|\\([0-9a-f]{2})|\\(.)/gis;

/** The attributes of a certificate's subject, as in `CN="Kez, Inc.", C=DE`. */
export function parseDn(text: string): Map<string, string> {
  const attributes = new Map<string, string>();
  for (const [attribute] of text.matchAll(ATTRIBUTE)) {
    const [, key, value] = KEY_AND_VALUE.exec(attribute) ?? [];
    if (key !== undefined && value !== undefined) attributes.set(plain(key), plain(value));
  }
  return attributes;
}

/** Without blanks around it, unless they are marked, and without the marks. */
const plain = (text: string): string =>
  text
    .trimStart()
    .replace(/(?<!\\)\s+$/, '')
    .replace(MARKED, (_, quoted, code, character) =>
      code ? String.fromCharCode(Number.parseInt(code, 16)) : (quoted ?? character),
    );

/** Whether a subject has every attribute of the expected publisher; a bare name is its CN. */
export function publisherMatches(subject: string, publisher: string): boolean {
  const expected = publisher.trim();
  if (!expected) return false;
  const found = parseDn(subject);
  const attributes = parseDn(expected);
  if (attributes.size === 0) return found.get('CN') === expected;
  return [...attributes].every(([key, value]) => found.get(key) === value);
}
