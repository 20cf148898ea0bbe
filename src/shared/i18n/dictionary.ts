/** Maps English texts, exactly as in the code, to their translations. */
export type Dictionary = Readonly<Record<string, string>>;
