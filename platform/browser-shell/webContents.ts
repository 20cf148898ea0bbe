import { randomUUID } from 'node:crypto';
import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type {
  BrowserWindowConstructorOptions,
  Session as ElectronSession,
  WebContents as ElectronWebContents,
  IpcMainEvent,
  IpcMainInvokeEvent,
  LoadFileOptions,
  NativeImage,
  Rectangle,
  WebFrameMain,
} from 'electron';
import { fromBrowser } from './addresses';
import { appEvents } from './appEvents';
import { BridgeLink } from './bridgeLink';
import { browser } from './browser';
import type { Session } from './cdp';
import { markDestroyed } from './destroyed';
import { raise } from './events';
import type { Frame } from './frame';
import { Frames } from './frames';
import { dispatch } from './ipcMain';
import { type Like, named } from './lacking';
import { fromScreenshot } from './nativeImage';
import { nativeTheme } from './nativeTheme';
import { Navigation } from './navigation';
import type { FromBridge } from './page/bridgeWorld';
import { BRIDGE_WORLD, bridgeScript, pageScript } from './page/scripts';
import { answerRequests } from './requests';
import { ownSchemes, readableSchemes } from './schemes';
import { noteCursor } from './screen';
import { defaultSession, grantPermissions } from './session';
import type { Target } from './surface';
import { requireWhole } from './whole';
import { wire } from './wire';

type OpenHandler = Parameters<ElectronWebContents['setWindowOpenHandler']>[0];

/** Electron's names for the ways in which a page's process can end. */
const reasons: Record<string, string> = {
  normal: 'clean-exit',
  killed: 'killed',
  crashed: 'crashed',
  oom: 'oom',
  'failed to launch': 'launch-failed',
};

/** Members that the browser may still call while a page closes. */
const USED_WHILE_CLOSING = ['closeTarget', 'askOpenHandler', 'receive', 'sendVisibility'];

let lastId = 0;

export class WebContents extends EventEmitter implements Like<WebContents, ElectronWebContents> {
  readonly id = ++lastId;
  readonly session: ElectronSession = defaultSession;
  private readonly frames = new Frames();
  private readonly navigation = new Navigation(this, this.frames);
  private readonly bridge = new BridgeLink(this, this.frames);
  private readonly ready: Promise<Session>;
  private focused: Frame | undefined;
  private openHandler: OpenHandler | undefined;
  private painting: Promise<void> | undefined;
  private title = '';
  private visibility = 'visible';
  private level = 0;
  private destroyed = false;

  constructor(
    private readonly options: BrowserWindowConstructorOptions,
    private readonly target: Promise<Target>,
  ) {
    super();
    this.ready = target.then((target) => this.prepare(target));
    this.ready.catch((error: Error) => {
      if (!this.destroyed) console.error(`A page could not open: ${error.message}`);
    });
  }

  get asElectron(): ElectronWebContents {
    return this as unknown as ElectronWebContents;
  }

  get mainFrame(): WebFrameMain {
    return this.frames.main.asElectron;
  }

  get focusedFrame(): WebFrameMain | null {
    return this.focused?.asElectron ?? null;
  }

  isDestroyed = (): boolean => this.destroyed;
  isLoading = (): boolean => this.navigation.isLoading;
  getURL = (): string => this.frames.main.url;

  private async prepare({ session, targetId }: Target): Promise<Session> {
    this.frames.follow(session, targetId, () => {
      if (this.visibility === 'hidden') this.sendVisibility();
    });
    this.navigation.follow(session);
    this.followTarget(session);
    const { preload, nodeIntegrationInSubFrames: subframes = false } =
      this.options.webPreferences ?? {};
    const secret = randomUUID();
    const bridge = {
      subframes,
      preload: preload ? readFileSync(preload, 'utf8') : '',
      mouse: this.listenerCount('before-mouse-event') > 0,
    };
    await Promise.all([
      session.send('Page.enable'),
      session.send('Page.setLifecycleEventsEnabled', { enabled: true }),
      session.send('Runtime.enable'),
      session.send('Page.addScriptToEvaluateOnNewDocument', {
        source: pageScript(secret, subframes, { own: ownSchemes(), readable: readableSchemes() }),
      }),
      session.send('Page.addScriptToEvaluateOnNewDocument', {
        source: bridgeScript(secret, bridge),
        worldName: BRIDGE_WORLD,
      }),
      this.bridge.open(session, (...message) => this.receive(...message)),
      answerRequests(session, this.asElectron, this.navigation, this.frames),
      this.options.transparent &&
        session.send('Emulation.setDefaultBackgroundColorOverride', {
          color: { r: 0, g: 0, b: 0, a: 0 },
        }),
    ]);
    this.followTheme(session);
    return session;
  }

  private followTheme(session: Session): void {
    const follow = () => {
      const { themeSource } = nativeTheme;
      const value = themeSource === 'system' ? '' : themeSource;
      const features = [{ name: 'prefers-color-scheme', value }];
      session.sendAndForget('Emulation.setEmulatedMedia', { features });
    };
    follow();
    nativeTheme.on('updated', follow);
    this.once('destroyed', () => nativeTheme.off('updated', follow));
  }

  private followTarget(session: Session): void {
    session.on('Target.targetDestroyed', () => this.emit('closed-by-user'));
    session.on('Target.targetCrashed', ({ status, errorCode: exitCode }) => {
      this.navigation.isLoading = false;
      const details = { reason: reasons[status] ?? 'abnormal-exit', exitCode };
      raise(this, 'render-process-gone', {}, details);
      raise(appEvents, 'render-process-gone', {}, this, details);
    });
    session.on('Page.frameNavigated', ({ frame }) => {
      if (!frame.parentId && !this.destroyed) void grantPermissions(this.asElectron);
    });
    session.on('Page.windowOpen', ({ url, windowName, windowFeatures }) =>
      this.askOpenHandler(fromBrowser(url), windowName, windowFeatures),
    );
  }

  /** Asks the program's handler about a new window. The browser itself opens none for pages. */
  private askOpenHandler(url: string, frameName: string, features: string[]): void {
    const referrer = {
      url: this.frames.main.url,
      policy: 'strict-origin-when-cross-origin' as const,
    };
    const disposition = features.length > 0 ? 'new-window' : 'foreground-tab';
    const details = { url, frameName, features: features.join(), disposition, referrer } as const;
    if (this.destroyed) return;
    const answer = this.openHandler?.(details);
    if (answer?.action !== 'deny') {
      console.error(`A page may open ${url}, but its own windows are not in the browser shell`);
    }
  }

  /**
   * Sends a command once the page is ready. A page that couldn't open has already reported that.
   */
  private sendWhenReady(command: 'Page.bringToFront' | 'Page.crash'): void {
    this.ready.then(
      (session) => session.sendAndForget(command),
      () => {},
    );
  }

  loadFile(path: string, { query, search, hash }: LoadFileOptions = {}): Promise<void> {
    const url = pathToFileURL(resolve(path));
    if (query) url.search = new URLSearchParams(query).toString();
    if (search) url.search = search;
    if (hash) url.hash = hash;
    return this.loadURL(url.href);
  }

  async loadURL(url: string): Promise<void> {
    await this.navigation.load(await this.ready, url);
  }

  reload(): void {
    this.ready.then(
      (session) => this.navigation.reload(session),
      () => {},
    );
  }

  setWindowOpenHandler(handler: OpenHandler): void {
    this.openHandler = handler;
  }

  async executeJavaScript(code: string, userGesture = false): Promise<unknown> {
    const session = await this.ready;
    if (this.isLoading()) await this.navigation.settled();
    const { result, exceptionDetails } = await session.send('Runtime.evaluate', {
      expression: code,
      userGesture,
      awaitPromise: true,
      returnByValue: true,
    });
    if (!exceptionDetails) return result.value;
    const { exception, text } = exceptionDetails;
    throw new Error(exception?.description?.split('\n')[0] ?? text);
  }

  async capturePage(area?: Rectangle): Promise<NativeImage> {
    if (area) requireWhole(area);
    const session = await this.ready;
    const clip = area && { ...area, scale: 1 };
    const { data } = await session.send('Page.captureScreenshot', { format: 'png', clip });
    return fromScreenshot(Buffer.from(data, 'base64'));
  }

  /** Raises `paint`. Only offscreen pages do that, and here only on request. */
  invalidate(): void {
    if (!this.options.webPreferences?.offscreen || this.painting) return;
    this.painting = this.capturePage()
      .then(
        (picture) => raise(this, 'paint', {}, { x: 0, y: 0, ...picture.getSize() }, picture),
        () => {}, // it has closed
      )
      .then(() => {
        this.painting = undefined;
      });
  }

  forcefullyCrashRenderer(): void {
    this.sendWhenReady('Page.crash');
  }

  get zoomLevel(): number {
    return this.level;
  }

  set zoomLevel(level: number) {
    this.level = level;
    this.emit('zoomed', this.zoomFactor);
  }

  get zoomFactor(): number {
    return 1.2 ** this.level;
  }

  /** Does nothing: here, each page always has its own zoom. */
  setZoomMode(): void {}

  openDevTools(): void {}

  focus(): void {
    this.sendWhenReady('Page.bringToFront');
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    void this.closeTarget().catch(() => {}); // a page that couldn't open has already reported that
    markDestroyed(this, 'destroyed', USED_WHILE_CLOSING);
  }

  /** Closes the page, even if it is still loading. */
  private async closeTarget(): Promise<void> {
    const { targetId } = await this.target;
    const { browser: session } = await browser();
    session.sendAndForget('Target.closeTarget', { targetId });
  }

  send(channel: string, ...args: unknown[]): void {
    if (!this.destroyed) this.bridge.send({ kind: 'push', channel, args: wire.encode(args) });
  }

  setVisibility(state: 'visible' | 'hidden'): void {
    const { backgroundThrottling = true } = this.options.webPreferences ?? {};
    if (state === this.visibility || !backgroundThrottling || this.destroyed) return;
    this.visibility = state;
    this.sendVisibility();
  }

  private sendVisibility(): void {
    this.bridge.send({ kind: 'visibility', state: this.visibility });
  }

  private async receive(message: FromBridge, frame: Frame | undefined, world: number) {
    if (this.destroyed) return;
    if (message.kind === 'focus') {
      if (message.event === 'focus') this.focused = frame;
      if (message.event === 'blur' && this.focused === frame) this.focused = undefined;
      if (frame === this.frames.main) this.emit('window-changed', message.hasFocus);
    } else if (message.kind === 'key') {
      this.focused = frame;
      raise(this, 'before-input-event', {}, message.input);
    } else if (message.kind === 'mouse') {
      const { globalX: x = 0, globalY: y = 0 } = message.mouse;
      noteCursor({ x, y });
      raise(this, 'before-mouse-event', {}, message.mouse);
    } else if (message.kind === 'menu') {
      const { isEditable, selectionText } = message.params;
      const canCopy = selectionText !== '';
      const editFlags = { canCut: isEditable && canCopy, canCopy, canPaste: isEditable };
      const spelling = { misspelledWord: '', dictionarySuggestions: [] };
      raise(this, 'context-menu', {}, { ...message.params, ...spelling, editFlags });
    } else if (message.kind === 'title') {
      if (frame !== this.frames.main || message.title === this.title) return;
      this.title = message.title;
      raise(this, 'page-title-updated', {}, this.title, true);
    } else if (message.kind === 'broken') {
      console.error(`The bridge script failed: ${message.error}`);
      raise(this, 'preload-error', {}, this.options.webPreferences?.preload, message.error);
    } else {
      const answer = await dispatch(this.eventFrom(frame), message);
      if (answer) void this.bridge.deliver(world, answer);
    }
  }

  private eventFrom(frame: Frame | undefined): IpcMainEvent & IpcMainInvokeEvent {
    return {
      type: 'frame',
      sender: this.asElectron,
      senderFrame: frame?.asElectron ?? null,
      frameId: frame?.routingId ?? -1,
      processId: frame?.processId ?? -1,
      ports: [],
      reply: (channel, ...args) => this.send(channel, ...args),
      returnValue: undefined,
      defaultPrevented: false,
      preventDefault: () => {},
    };
  }
}

named('WebContents', WebContents.prototype);
