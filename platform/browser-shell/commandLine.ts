import type { CommandLine } from 'electron';
import { named } from './lacking';
import { noteStart } from './ready';

const switches = new Map<string, string>();

/** What the program has switched on in the browser, for the moment when that starts. */
export const switchOf = (name: string): string[] => switches.get(name)?.split(',') ?? [];

/** The browser is started with these anyway. */
const ALWAYS_ON = [
  'disable-background-timer-throttling',
  'disable-backgrounding-occluded-windows',
  'disable-renderer-backgrounding',
];

export const commandLine = named('commandLine', {
  appendSwitch: (name, value = '') => {
    // Only a program that is about to start has any.
    noteStart();
    if (ALWAYS_ON.includes(name)) return;
    const isKnown = /^(enable|disable)-features$/.test(name);
    if (!isKnown) throw new Error(`--${name} is not in the browser shell`);
    switches.set(name, value);
  },
} satisfies Partial<CommandLine>) as unknown as CommandLine;
