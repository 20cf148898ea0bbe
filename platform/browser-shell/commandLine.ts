import type { CommandLine } from 'electron';
import { named } from './lacking';
import { noteStart } from './ready';

const FEATURES = /^--(enable-features|disable-features)=(.*)$/;

/** Switches from the command line, and those that the program adds. */
const switches = new Map(
  process.argv.flatMap((argument): [string, string][] => {
    const [, name, value = ''] = FEATURES.exec(argument) ?? [];
    return name ? [[name, value]] : [];
  }),
);

/** Returns the values of a switch, which the browser gets when it starts. */
export const switchOf = (name: string): string[] => switches.get(name)?.split(',') ?? [];

/** Switches that the browser always has. */
const ALWAYS_ON = [
  'disable-background-timer-throttling',
  'disable-backgrounding-occluded-windows',
  'disable-renderer-backgrounding',
];

export const commandLine = named('commandLine', {
  appendSwitch: (name, value = '') => {
    // Only a program that is starting sets switches.
    noteStart();
    if (ALWAYS_ON.includes(name)) return;
    if (!FEATURES.test(`--${name}=`)) throw new Error(`--${name} is not in the browser shell`);
    switches.set(name, value);
  },
} satisfies Partial<CommandLine>) as unknown as CommandLine;
