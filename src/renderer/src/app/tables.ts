import { type ComponentType, createElement, type ReactNode, use, useDeferredValue } from 'react';

/** A component with these props. */
type ComponentOf<Props> = (props: Props) => ReactNode;

/** A component in the table of screens or dialogs, perhaps loaded later. */
export type Entry<Props = never> = ComponentOf<Props> | Late<ComponentOf<Props>>;

/** A component for each kind of place. Its props are the place's fields and `Common`. */
export type TableOf<Place extends { kind: string }, Common = unknown> = {
  readonly [Kind in Place['kind']]: Entry<Omit<Extract<Place, { kind: Kind }>, 'kind'> & Common>;
};

type Table = Readonly<Record<string, Entry>>;

/** A component that is loaded separately, so that the window opens faster. */
export class Late<C extends ComponentOf<never>> {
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

/** Loads a file's default export when it is needed or the window is idle. */
export const lazily = <C extends ComponentOf<never>>(file: () => Promise<{ default: C }>) =>
  new Late(file);

/** The maximum wait for an idle window. On a slow machine, animations keep it busy all the time. */
const BUSY_MS = 1000;

/** Resolves once the window is idle, or after `BUSY_MS`. */
export const whenIdle = () =>
  new Promise<void>((resolve) => {
    requestIdleCallback(() => resolve(), { timeout: BUSY_MS });
  });

/** Loads the remaining components of a table one by one while the window is idle. */
export async function loadAhead(table: Table): Promise<void> {
  for (const entry of Object.values(table)) {
    if (!(entry instanceof Late)) continue;
    await whenIdle();
    // Ignore the error: opening the place will report it.
    await entry.load().catch(() => {});
  }
}

/** Returns the requested place, or the previous one until its component is loaded. */
export function usePresent<A extends { kind: string } | null>(table: Table, requested: A): A {
  const before = useDeferredValue(requested);
  const entry = requested && table[requested.kind];
  return entry instanceof Late && !entry.component ? before : requested;
}

interface TableEntryProps {
  table: Table;
  place: { kind: string };
  common?: object;
}

/** Renders the component of a place. */
export function TableEntry({
  table,
  place: { kind, ...fields },
  common,
}: TableEntryProps): ReactNode {
  const entry = table[kind];
  const component = entry instanceof Late ? (entry.component ?? use(entry.load())) : entry;
  return createElement(component as ComponentType, { ...fields, ...common });
}
