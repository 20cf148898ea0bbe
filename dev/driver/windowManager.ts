/// <reference path="../../platform/browser-shell/display/x11.d.ts" />
import x11, { type Display, type Keyboard, type Notice } from 'x11';

const SHOWN = 1;
const HIDDEN = 0;
const POINTER_ROOT = 1;

/**
 * A minimal window manager: marks windows as visible, which is needed to capture them, and gives
 * the focus to the newest one. Returns the keyboard.
 */
export async function manageWindows(display: string): Promise<Keyboard> {
  const { client, screen } = await new Promise<Display>((resolve, reject) => {
    x11.createClient({ display }, (error, opened) => (error ? reject(error) : resolve(opened)));
  });
  client.on('error', () => {}); // a window has closed already
  const state = await new Promise<number>((resolve, reject) => {
    client.InternAtom(false, 'WM_STATE', (error, atom) => (error ? reject(error) : resolve(atom)));
  });
  const setWindowState = (window: number, value: number) => {
    client.ChangeProperty(
      0,
      window,
      state,
      state,
      32,
      Buffer.from(Uint32Array.of(value, 0).buffer),
    );
  };
  client.on('event', ({ name, wid, overrideRedirect }: Notice) => {
    if (name === 'UnmapNotify') setWindowState(wid, HIDDEN);
    if (name !== 'MapNotify' || overrideRedirect) return;
    setWindowState(wid, SHOWN);
    client.SetInputFocus(wid, POINTER_ROOT);
  });
  const eventMask = x11.eventMask.SubstructureNotify;
  client.ChangeWindowAttributes(screen[0]?.root ?? 0, { eventMask });
  return new Promise((resolve, reject) => {
    client.require('xtest', (error, keyboard) => (error ? reject(error) : resolve(keyboard)));
  });
}
