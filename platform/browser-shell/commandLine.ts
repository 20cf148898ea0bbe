import type { CommandLine } from 'electron';
import { named } from './lacking';
import { noteStart } from './ready';

const FEATURES = /^--(enable-features|disable-features)=(.*)$/;

/** Those of the program's own command line, and what the program adds. */
const switches = new Map(
  process.argv.flatMap((argument): [string, string][] => {
    const [, name, value = ''] = FEATURES.exec(argument) ?? [];
    return name ? [[name, value]] : [];
  }),
);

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
    if (!FEATURES.test(`--${name}=`)) throw new Error(`--${name} is not in the browser shell`);
    switches.set(name, value);
  },
} satisfies Partial<CommandLine>) as unknown as CommandLine;
