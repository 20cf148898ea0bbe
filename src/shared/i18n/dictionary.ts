/** From an English text, exactly as the code has it, to its translation. */
export type Dictionary = Readonly<Record<string, string>>;
