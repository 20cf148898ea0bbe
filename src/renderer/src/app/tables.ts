import { type ComponentType, createElement, type ReactNode, use, useDeferredValue } from 'react';

/** A component, by what it has to be told. */
type Shown<Told> = (told: Told) => ReactNode;

/** A component in the table of screens or of dialogs. */
export type Entry<Told = never> = Shown<Told> | Late<Shown<Told>>;

/** What draws each of these places. It is told what the place says, and what is `Given` to all. */
export type TableOf<Place extends { kind: string }, Given = unknown> = {
  readonly [Kind in Place['kind']]: Entry<Omit<Extract<Place, { kind: Kind }>, 'kind'> & Given>;
};

type Table = Readonly<Record<string, Entry>>;

/** A component in a file of its own, so that the window needn't start with it. */
export class Late<C extends Shown<never>> {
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
export const lazily = <C extends Shown<never>>(file: () => Promise<{ default: C }>) =>
  new Late(file);

/** How long something else may keep the window busy. On a slow machine, what moves always does. */
const BUSY_MS = 1000;

/** Settles once the window has nothing else to do, or was busy for too long. */
export const whenIdle = () =>
  new Promise<void>((resolve) => {
    requestIdleCallback(() => resolve(), { timeout: BUSY_MS });
  });

/** Loads what is left of a table, one at a time, while the window has nothing else to do. */
export async function loadAhead(table: Table): Promise<void> {
  for (const entry of Object.values(table)) {
    if (!(entry instanceof Late)) continue;
    await whenIdle();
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
