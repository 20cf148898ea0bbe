const MARKER = '-- Added by Kez (the companion helper). Safe to leave in place.';
/** The game runs these when it starts. */
const LINES = ['ForceEnableMod("kez")', 'DisableLocalModWarning()'];

/**
 * The game's settings for mods with our helper switched on. Whoever has put a line of ours behind "--"
 * wants it out, and it stays out.
 */
export function rewriteModSettings(text = ''): string {
  const lines = text.split(/\r?\n/);
  const isKnown = (line: string) =>
    lines.some((other) => other.replace(/^[\s-]*/, '').startsWith(line));
  const missing = LINES.filter((line) => !isKnown(line));
  if (missing.length === 0) return text;
  while (lines.length > 0 && !lines.at(-1)?.trim()) lines.pop();
  const hasMarker = lines.some((line) => line.trim() === MARKER);
  const head = hasMarker ? [] : [...(lines.length > 0 ? [''] : []), MARKER];
  return `${[...lines, ...head, ...missing].join('\n')}\n`;
}

/** The same settings with what the player had switched off of ours switched on again. */
export const withHelperAgain = (text: string): string =>
  text.replace(/^[ \t]*--[ \t-]*(.*)$/gm, (line, code: string) =>
    LINES.some((ours) => code.startsWith(ours)) ? code : line,
  );

/** Whether the game loads our helper. */
export const isHelperEnabled = (text: string): boolean => {
  const lines = text.split(/\r?\n/).map((line) => line.trim());
  return LINES.every((needed) => lines.some((line) => line.startsWith(needed)));
};
