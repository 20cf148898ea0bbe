const ATTRIBUTE = /(?:"[^"]*"?|\\.|[^,;+"\\])+/gs;
const KEY_AND_VALUE = /^((?:"[^"]*"|\\.|[^="\\])*)=(.*)$/s;
const ESCAPED = /"((?:[^"]|"")*)"?|\\([0-9a-f]{2})|\\(.)/gis;

/** Parses the subject of a certificate, such as `CN="Kez, Inc.", C=DE`. */
export function parseDn(text: string): Map<string, string> {
  const attributes = new Map<string, string>();
  for (const [attribute] of text.matchAll(ATTRIBUTE)) {
    const [, key, value] = KEY_AND_VALUE.exec(attribute) ?? [];
    if (key !== undefined && value !== undefined)
      attributes.set(unescapeText(key), unescapeText(value));
  }
  return attributes;
}

/** Removes quotes, escapes and outer spaces that aren't escaped. */
const unescapeText = (text: string): string =>
  text
    .trimStart()
    .replace(/(?<!\\)\s+$/, '')
    .replace(ESCAPED, (_, quoted, code, character) =>
      code
        ? String.fromCharCode(Number.parseInt(code, 16))
        : // Windows doubles a quote inside quotes.
          (quoted?.replaceAll('""', '"') ?? character),
    );

/** Whether a subject has all attributes of the expected publisher. A plain name means its CN. */
export function publisherMatches(subject: string, publisher: string): boolean {
  const expected = publisher.trim();
  if (!expected) return false;
  const found = parseDn(subject);
  // Compare the name first: it may contain "=".
  if (found.get('CN')?.trim() === expected) return true;
  const attributes = [...parseDn(expected)];
  return attributes.length > 0 && attributes.every(([key, value]) => found.get(key) === value);
}
