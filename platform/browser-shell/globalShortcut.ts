import type { GlobalShortcut } from 'electron';
import type { Notice } from 'x11';
import { isHeadless } from './browser';
import { promiseOf, server } from './display/server';
import { named } from './lacking';
import { onceReady } from './ready';

const ASYNC = 1;
const CAPS_LOCK = 2;
const NUM_LOCK = 16;
/** A shortcut works with any combination of Caps Lock and Num Lock. */
const LOCKS = [0, CAPS_LOCK, NUM_LOCK, CAPS_LOCK | NUM_LOCK];

const MODIFIERS: Record<string, number> = {
  Shift: 1,
  Control: 4,
  Ctrl: 4,
  CommandOrControl: 4,
  CmdOrCtrl: 4,
  Alt: 8,
  Super: 64,
};

/** Keys that have other names on the display. */
const KEYS: Record<string, string> = { Esc: 'Escape', Enter: 'Return', Space: 'space' };

interface Shortcut {
  modifiers: number;
  keycode: number;
  callback: () => void;
}

const shortcuts = new Map<string, Shortcut>();

const shortcutModule = named('globalShortcut', {
  isRegistered: (accelerator) => shortcuts.has(accelerator),
  /** Returns true even if another program has the keys, because the display answers too late. */
  register: (accelerator, callback) => {
    if (shortcuts.has(accelerator)) return false;
    const names = accelerator.split('+');
    const key = names.pop() ?? '';
    const modifiers = names.reduce((sum, name) => sum | (MODIFIERS[name] ?? 0), 0);
    const shortcut = { modifiers, keycode: 0, callback };
    shortcuts.set(accelerator, shortcut);
    if (!isHeadless) {
      grab(key, shortcut).catch((error) => console.error(`No ${accelerator}: ${error.message}`));
    }
    return true;
  },
  unregister: (accelerator) => {
    const shortcut = shortcuts.get(accelerator);
    shortcuts.delete(accelerator);
    if (shortcut?.keycode) void release(shortcut);
  },
  unregisterAll: () => {
    for (const accelerator of [...shortcuts.keys()]) globalShortcut.unregister(accelerator);
  },
} satisfies Partial<GlobalShortcut>);
export const globalShortcut = onceReady('globalShortcut', shortcutModule);

async function grab(key: string, shortcut: Shortcut): Promise<void> {
  const { client, root } = await server();
  const keycode = await keycodeOf(key);
  if (![...shortcuts.values()].includes(shortcut)) return;
  shortcut.keycode = keycode;
  client.off('event', press);
  client.on('event', press);
  for (const lock of LOCKS) {
    client.GrabKey(root, 0, shortcut.modifiers | lock, keycode, ASYNC, ASYNC);
  }
}

async function release({ keycode, modifiers }: Shortcut): Promise<void> {
  const { client, root } = await server();
  for (const lock of LOCKS) client.UngrabKey(root, keycode, modifiers | lock);
}

function press({ name, keycode, buttons }: Notice): void {
  if (name !== 'KeyPress') return;
  const held = buttons & ~(CAPS_LOCK | NUM_LOCK);
  for (const shortcut of shortcuts.values()) {
    if (shortcut.keycode === keycode && shortcut.modifiers === held) shortcut.callback();
  }
}

async function keycodeOf(key: string): Promise<number> {
  const { client, keys } = await server();
  const { keySyms } = (await import('x11')).default;
  const name = KEYS[key] ?? (key.length === 1 ? key.toLowerCase() : key);
  const symbol = keySyms[`XK_${name}`]?.code;
  const ask = client.GetKeyboardMapping.bind(client);
  const codes = await promiseOf(ask, keys.first, keys.last - keys.first + 1);
  const at = codes.findIndex((symbols) => symbol !== undefined && symbols.includes(symbol));
  if (at < 0) throw new Error('the keyboard has no such key');
  return keys.first + at;
}
