const MARKER = '-- Added by Kez (the companion helper). Safe to leave in place.';
const HELPER = 'ForceEnableMod("kez")';
/** The game runs these lines when it starts. */
const LINES = [HELPER, 'DisableLocalModWarning()'];

/** Matches the helper's line if it is commented out. Followed by other text, it is only a note. */
const COMMENTED_OUT = /^[ \t]*--[ \t-]*ForceEnableMod\("kez"\)[ \t;]*(--.*)?$/m;

const runs = (text: string, wanted: string): boolean =>
  text.split(/\r?\n/).some((line) => line.trim().startsWith(wanted));

export const isHelperEnabled = (text = ''): boolean => LINES.every((line) => runs(text, line));

/**
 * Returns the mod settings with our helper enabled. If the player has commented the helper out, it
 * stays so unless `isAsked` is set.
 *
 * `text` has one character for each byte of the file.
 */
export function rewriteModSettings(text = '', { isAsked = false } = {}): string {
  const missing = LINES.filter((line) => !runs(text, line));
  const isCommentedOut = missing.includes(HELPER) && COMMENTED_OUT.test(text);
  if (missing.length === 0 || (isCommentedOut && !isAsked)) return text;
  // Don't use `trimEnd`: it also removes the byte A0, which ends letters in several encodings.
  const existing = text.replace(/[ \t\r\n]+$/, '').replace(/\r\n/g, '\n');
  const head = runs(text, MARKER) ? [] : [...(existing ? [''] : []), MARKER];
  return `${[...(existing ? [existing] : []), ...head, ...missing].join('\n')}\n`;
}
