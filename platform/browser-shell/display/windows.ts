import { promiseOf, property, server } from './server';

interface XWindow {
  id: number;
  title: string;
  /** The process that owns it, if the window says so. */
  pid: number | undefined;
}

/** Lists the visible windows of all programs, from front to back. */
export async function listWindows(): Promise<XWindow[]> {
  const { root } = await server();
  const found = await Promise.all((await childrenOf(root)).map(findOwn));
  return found.filter((window) => window !== undefined);
}

async function childrenOf(window: number): Promise<number[]> {
  const { client } = await server();
  const { children } = await promiseOf(client.QueryTree.bind(client), window);
  return children.reverse();
}

/** Finds the program's own window inside the frame that the window manager adds. */
async function findOwn(window: number): Promise<XWindow | undefined> {
  try {
    const state = await property(window, 'WM_STATE');
    if (state) return isShown(state.data) ? await describe(window) : undefined;
    for (const child of await childrenOf(window)) {
      const own = await findOwn(child);
      if (own) return own;
    }
  } catch {
    // The window has closed.
  }
  return undefined;
}

const isShown = (state: Buffer) => state.length >= 4 && state.readUInt32LE(0) === 1;

async function describe(id: number): Promise<XWindow> {
  const [title, pid] = await Promise.all([titleOf(id), property(id, '_NET_WM_PID')]);
  return { id, title, pid: pid?.data.readUInt32LE(0) };
}

async function titleOf(window: number): Promise<string> {
  const title = await property(window, '_NET_WM_NAME');
  if (title) return title.data.toString();
  return (await property(window, 'WM_NAME'))?.data.toString('latin1') ?? '';
}

/**
 * Changes the name of a window until the returned function is called. Users still see its title,
 * which newer programs set separately.
 */
export async function rename(window: number, name: string): Promise<() => void> {
  const { client } = await server();
  const { WM_NAME, STRING } = client.atoms;
  const old = await property(window, 'WM_NAME');
  client.ChangeProperty(0, window, WM_NAME, STRING, 8, name);
  return () => {
    client.ChangeProperty(0, window, WM_NAME, old?.type ?? STRING, 8, old?.data ?? '');
  };
}
