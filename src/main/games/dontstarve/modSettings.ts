const MARKER = '-- Added by Kez (the companion helper). Safe to leave in place.';
const HELPER = 'ForceEnableMod("kez")';
/** The game runs these when it starts. */
const LINES = [HELPER, 'DisableLocalModWarning()'];

const runs = (text: string, wanted: string): boolean =>
  text.split(/\r?\n/).some((line) => line.trim().startsWith(wanted));

/** Whether the game loads our helper. */
export const isHelperEnabled = (text: string): boolean => LINES.every((line) => runs(text, line));

/** The same settings with the helper switched on again that the player had put behind "--". */
export const withHelperAgain = (text: string): string =>
  text.replace(/^[ \t]*--[ \t-]*(.*)$/gm, (line, code: string) =>
    code.startsWith(HELPER) ? code : line,
  );

/**
 * The game's settings for mods with our helper switched on. Whoever has put it behind "--" wants it out,
 * and it stays out.
 */
export function rewriteModSettings(text = ''): string {
  const isOut = !runs(text, HELPER) && withHelperAgain(text) !== text;
  const missing = LINES.filter((line) => !runs(text, line));
  if (isOut || missing.length === 0) return text;
  const theirs = text.trimEnd().replace(/\r\n/g, '\n');
  const head = runs(text, MARKER) ? [] : [...(theirs ? [''] : []), MARKER];
  return `${[...(theirs ? [theirs] : []), ...head, ...missing].join('\n')}\n`;
}
