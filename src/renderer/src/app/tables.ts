import { type ComponentType, createElement, type ReactNode, use, useDeferredValue } from 'react';

/** What it draws isn't asked, since a component's own code may name the table that it stands in. */
type Shown = (props: never) => void;

/** A component in the table of screens or of dialogs. */
export type Entry = Shown | Late<Shown>;

type Table = Readonly<Record<string, Entry>>;

/** How an entry is asked for: by its name, with the properties that it isn't `Given` anyway. */
export type Asked<T extends Table, Given extends string = never> = {
  [Kind in keyof T]: { kind: Kind } & Fields<T[Kind], Given>;
}[keyof T];

type Fields<E extends Entry, Given extends string> = E extends
  | Late<(props: infer Props) => void>
  | ((props: infer Props) => void)
  ? { [Name in keyof Props as Exclude<Name, Given>]: Props[Name] }
  : never;

/** A component in a file of its own, so that the window needn't start with it. */
export class Late<C extends Shown> {
  component?: C;
  private loading?: Promise<C>;

  constructor(readonly file: () => Promise<{ default: C }>) {}

  load(): Promise<C> {
    this.loading ??= this.file().then((file) => {
      this.component = file.default;
      return this.component;
    });
    return this.loading;
  }
}

/** Loads a component, the default export of a file, when it is needed or there is time for it. */
export const lazily = <C extends Shown>(file: () => Promise<{ default: C }>) => new Late(file);

/** Loads what is left of a table, one at a time, while the window has nothing else to do. */
export async function loadAhead(table: Table): Promise<void> {
  for (const entry of Object.values(table)) {
    if (!(entry instanceof Late)) continue;
    await new Promise((resolve) => requestIdleCallback(resolve));
    // Whoever opens it hears of a failure.
    await entry.load().catch(() => {});
  }
}

/** What to show: what is asked for or, until its code has loaded, what was asked for before. */
export function usePresent<A extends { kind: string } | null>(table: Table, asked: A): A {
  const before = useDeferredValue(asked);
  const entry = asked && table[asked.kind];
  return entry instanceof Late && !entry.component ? before : asked;
}

interface DrawnProps {
  from: Table;
  asked: { kind: string };
  given?: object;
}

/** Draws the entry that is asked for. */
export function Drawn({ from, asked: { kind, ...fields }, given }: DrawnProps): ReactNode {
  const entry = from[kind];
  const component = entry instanceof Late ? (entry.component ?? use(entry.load())) : entry;
  return createElement(component as ComponentType, { ...fields, ...given });
}
