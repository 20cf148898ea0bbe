type JsonObject = Record<string, unknown>;

export const isRecord = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** What a text holds; undefined for a damaged one. Some editors begin a file with a mark of their own. */
export function parseText(text: string): unknown {
  try {
    return JSON.parse(text.replace(/^\uFEFF/, ''));
  } catch {
    return undefined;
  }
}

/** The object that a text holds; undefined for a damaged text, and for none. */
export function parseObjectText(text = ''): JsonObject | undefined {
  const value = parseText(text);
  return isRecord(value) ? value : undefined;
}

/** A text as it stands, and nothing in place of anything else. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');
