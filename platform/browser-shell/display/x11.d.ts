/** The parts of the package that we use. It has no types. */
declare module 'x11' {
  export type Answer<T> = (error: Error | null, answer: T) => void;

  export interface Property {
    type: number;
    format: 0 | 8 | 16 | 32;
    data: Buffer;
  }

  export interface Composite {
    Redirect: { Automatic: number };
    RedirectWindow(window: number, update: number): void;
    NameWindowPixmap(window: number, pixmap: number): void;
  }

  export interface Keyboard {
    FakeInput(
      type: number,
      keycode: number,
      time: number,
      window: number,
      x: number,
      y: number,
    ): void;
  }

  /** An event of a key or a window. */
  export interface Notice {
    name: string;
    keycode: number;
    /** The modifier keys that were held. */
    buttons: number;
    wid: number;
    /** Whether the window manager should ignore the window. */
    overrideRedirect: boolean;
  }

  export interface Client {
    stream: import('node:net').Socket;
    atoms: Record<'STRING' | 'WM_NAME', number>;
    on(event: 'error', listener: (error: Error) => void): void;
    on(event: 'event', listener: (event: Notice) => void): void;
    off(event: 'event', listener: (event: Notice) => void): void;
    require(extension: 'composite', answer: Answer<Composite>): void;
    require(extension: 'xtest', answer: Answer<Keyboard>): void;
    AllocID(): number;
    ChangeProperty(
      mode: number,
      window: number,
      name: number,
      type: number,
      format: number,
      data: Buffer | string,
    ): void;
    ChangeWindowAttributes(window: number, values: { eventMask: number }): void;
    FreePixmap(pixmap: number): void;
    GetGeometry(drawable: number, answer: Answer<{ width: number; height: number }>): void;
    GetImage(
      format: number,
      drawable: number,
      x: number,
      y: number,
      width: number,
      height: number,
      planes: number,
      answer: Answer<{ data: Buffer }>,
    ): void;
    GetKeyboardMapping(first: number, count: number, answer: Answer<number[][]>): void;
    GetProperty(
      remove: number,
      window: number,
      name: number,
      type: number,
      offset: number,
      length: number,
      answer: Answer<Property>,
    ): void;
    GrabKey(
      window: number,
      ownerEvents: number,
      modifiers: number,
      key: number,
      pointerMode: number,
      keyboardMode: number,
    ): void;
    InternAtom(onlyIfThere: boolean, name: string, answer: Answer<number>): void;
    QueryTree(window: number, answer: Answer<{ children: number[] }>): void;
    SetInputFocus(window: number, revertTo: number): void;
    UngrabKey(window: number, key: number, modifiers: number): void;
  }

  export interface Display {
    client: Client;
    screen: { root: number }[];
    min_keycode: number;
    max_keycode: number;
  }

  const x11: {
    eventMask: { SubstructureNotify: number };
    keySyms: Record<string, { code: number }>;
    createClient(options: { display?: string }, answer: Answer<Display>): void;
  };
  export default x11;
}
