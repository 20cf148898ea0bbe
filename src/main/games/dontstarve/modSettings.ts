const MARKER = '-- Added by Kez (the companion helper). Safe to leave in place.';
const HELPER = 'ForceEnableMod("kez")';
/** The game runs these when it starts. */
const LINES = [HELPER, 'DisableLocalModWarning()'];

/** The helper's line behind "--". A note that only mentions it goes on after it. */
const SWITCHED_OFF = /^[ \t]*--[ \t-]*ForceEnableMod\("kez"\)[ \t;]*(--.*)?$/m;

const runs = (text: string, wanted: string): boolean =>
  text.split(/\r?\n/).some((line) => line.trim().startsWith(wanted));

/** Whether the game loads our helper. */
export const isHelperEnabled = (text = ''): boolean => LINES.every((line) => runs(text, line));

/**
 * Returns the game's settings for mods with our helper switched on. If the player has put it behind "--",
 * it stays off until they ask for it. Each letter of `text` is a byte of the file.
 */
export function rewriteModSettings(text = '', { isAsked = false } = {}): string {
  const missing = LINES.filter((line) => !runs(text, line));
  const isOut = missing.includes(HELPER) && SWITCHED_OFF.test(text);
  if (missing.length === 0 || (isOut && !isAsked)) return text;
  // `trimEnd` also takes the byte A0, which ends letters in several encodings.
  const theirs = text.replace(/[ \t\r\n]+$/, '').replace(/\r\n/g, '\n');
  const head = runs(text, MARKER) ? [] : [...(theirs ? [''] : []), MARKER];
  return `${[...(theirs ? [theirs] : []), ...head, ...missing].join('\n')}\n`;
}
