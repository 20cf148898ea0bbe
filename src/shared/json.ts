type JsonObject = Record<string, unknown>;

export const isRecord = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * Parses JSON. Returns `undefined` for a damaged text. Ignores the byte order mark that some
 * editors add.
 */
export function parseText(text: string): unknown {
  try {
    return JSON.parse(text.replace(/^\uFEFF/, ''));
  } catch {
    return undefined;
  }
}

/** Parses a JSON object. Returns `undefined` for anything else. */
export function parseObjectText(text = ''): JsonObject | undefined {
  const value = parseText(text);
  return isRecord(value) ? value : undefined;
}

/** Returns a text unchanged, and '' for other values. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');
