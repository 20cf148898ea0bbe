import { parseOthersLine } from './callLines';

/** Returns what people call somebody: "Mira" for "Mira Vale", but not "The" for "The Archivist". */
export function callName(name: string): string {
  const [first = '', ...others] = name.trim().split(/\s+/);
  return others.length > 0 && first.length < 4 ? name.trim() : first;
}

/**
 * Removes the companion's name from the start of a line, where some models write it. Examples are
 * "Mira: hey" and "(Mira, on the call): hey".
 */
export function withoutOwnName(line: string, name: string): string {
  const names = [name, callName(name)];
  const copied = parseOthersLine(line);
  if (copied && names.includes(copied.name)) return copied.text;
  const own = names.find((each) => each && line.startsWith(`${each}:`));
  return own ? line.slice(own.length + 1).trim() : line;
}
