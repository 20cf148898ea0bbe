/*
 * Turns key names as people write them into the names of HELPER_KEYS, and judges the shortcuts
 * made of them. parseCombo splits a text and sends each piece through normalizeKey, so a
 * successful result holds only names the helper can press. blockedCombo and entersText compare
 * with exactly these names and therefore expect normalized input: blockedCombo knows "escape", not
 * "esc".
 */
import { MODIFIERS, type Modifier } from './helper/protocol';

/** The keys that the helper can press. */
// biome-ignore format: a table
export const HELPER_KEYS: ReadonlySet<string> = new Set([
  ...'abcdefghijklmnopqrstuvwxyz0123456789',
  ..."=-][';\\,/.`",
  'return', 'tab', 'space', 'backspace', 'escape', 'kp_enter',
  'cmd', 'shift', 'capslock', 'alt', 'ctrl', 'fn',
  ...Array.from({ length: 20 }, (_, i) => `f${i + 1}`),
  'home', 'pageup', 'delete', 'end', 'pagedown', 'left', 'right', 'down', 'up',
]);

const ALIASES: Readonly<Record<string, string>> = {
  enter: 'return',
  ret: 'return',
  esc: 'escape',
  command: 'cmd',
  meta: 'cmd',
  super: 'cmd',
  win: 'cmd',
  option: 'alt',
  opt: 'alt',
  control: 'ctrl',
  arrowup: 'up',
  arrowdown: 'down',
  arrowleft: 'left',
  arrowright: 'right',
  page_up: 'pageup',
  prior: 'pageup',
  page_down: 'pagedown',
  next: 'pagedown',
  back_space: 'backspace',
  bksp: 'backspace',
  del: 'delete',
  forwarddelete: 'delete',
  spacebar: 'space',
  caps_lock: 'capslock',
  kp_return: 'kp_enter',
  minus: '-',
  equal: '=',
  equals: '=',
  comma: ',',
  period: '.',
  slash: '/',
  backslash: '\\',
  semicolon: ';',
  apostrophe: "'",
  quote: "'",
  grave: '`',
  bracketleft: '[',
  bracketright: ']',
};

/**
 * Drops the side from a modifier, so "left_shift" becomes "shift" and "rctrl" becomes "ctrl". The
 * modifier part is required, which leaves the arrow keys "left" and "right" as they are.
 */
const SIDED = /^(?:left|right|l|r)_?(shift|ctrl|control|alt|option|cmd|command|meta|super)$/;

export const isModifier = (key: string): key is Modifier =>
  (MODIFIERS as readonly string[]).includes(key);

/** Returns the helper's name for a key. */
export function normalizeKey(name: string): string | undefined {
  // Must come before the trim, which would turn a lone space into an empty name.
  if (name === ' ') return 'space';
  const plain = name.trim().toLowerCase().replace(SIDED, '$1');
  // Tried in this order. "Page-Up" is no key as "page-up", nor an alias, but as "page_up" it leads
  // to "pageup".
  const named = [plain, aliasOf(plain), aliasOf(plain.replace(/[\s-]/g, '_'))];
  return named.find((key) => key !== undefined && HELPER_KEYS.has(key));
}

/**
 * The own-property check keeps inherited names such as "constructor" from counting as aliases.
 */
const aliasOf = (name: string) => (Object.hasOwn(ALIASES, name) ? ALIASES[name] : undefined);

interface Combo {
  key: string;
  modifiers: Modifier[];
}

/** Reads a shortcut such as "cmd+shift+t". */
export function parseCombo(text: string): Combo | { error: string } {
  const trimmed = text.trim();
  if (!trimmed) return { error: 'empty key' };
  // A plus sign at the very end doesn't split. "cmd++" gives "cmd" and "+", so the error names "+"
  // instead of an empty key.
  const pieces = trimmed.split(/\+(?!$)/).map((piece) => piece.trim());
  const last = pieces.pop() ?? '';
  const key = normalizeKey(last);
  if (!key) return { error: `unknown key "${last}"` };
  // A set, so that "cmd+command+c" holds cmd once.
  const modifiers = new Set<Modifier>();
  for (const piece of pieces) {
    const modifier = normalizeKey(piece);
    if (!modifier || !isModifier(modifier)) return { error: `"${piece}" is not a modifier` };
    modifiers.add(modifier);
  }
  return { key, modifiers: [...modifiers] };
}

/** Returns why a shortcut is forbidden, or `undefined` if it is allowed. */
export function blockedCombo(key: string, modifiers: readonly Modifier[]): string | undefined {
  const held = (modifier: Modifier) => modifiers.includes(modifier);
  // These checks ask only whether the named modifiers are held. Further ones don't lift a block:
  // cmd+shift+q is refused too.
  if (key === 'q' && held('cmd')) return 'quitting apps, locking or logging out';
  if (key === 'escape' && held('cmd') && held('alt')) return 'force quit';
  if (key === 'space' && (held('cmd') || held('alt'))) {
    return 'opening a launcher outside the shared window';
  }
  if (key === 'backspace' && held('cmd') && held('shift')) {
    return 'emptying the Trash or clearing history';
  }
  if (key === 'tab' && held('cmd')) return 'switching to another app';
  // The anchors limit this to whole names: ctrl+f8 is refused, while ctrl+f9 passes.
  const leavesWindow =
    (held('ctrl') && /^(?:f[1-8]|up|down|left|right)$/.test(key)) ||
    (held('fn') && /^[a-z]$/.test(key));
  if (leavesWindow) return 'opening something outside the shared window';
  if (held('cmd') && held('shift') && /^[3-6]$/.test(key)) return 'a picture of the whole screen';
  return undefined;
}

/** Whether the key enters text into the focused field. */
export const entersText = (key: string, modifiers: readonly Modifier[]): boolean =>
  !modifiers.includes('cmd') &&
  !modifiers.includes('ctrl') &&
  (key.length === 1 || key === 'space');
