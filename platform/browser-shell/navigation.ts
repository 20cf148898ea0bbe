import type { EventEmitter } from 'node:events';
import { STATUS_CODES } from 'node:http';
import type { Protocol } from 'devtools-protocol';
import { fromBrowser, toBrowser } from './addresses';
import { isHeadless } from './browser';
import type { Session } from './cdp';
import { raise } from './events';
import type { Frame } from './frame';
import type { Frames } from './frames';
import { LoadError } from './loadErrors';

type Paused = Protocol.Fetch.RequestPausedEvent;

/** Follows what a page's frames load, and raises the events of its `WebContents`. */
export class Navigation {
  isLoading = false;
  /** The address that the program itself is loading. Listeners can't prevent it. */
  private wanted: string | undefined;
  /** The current document, and the last one that has finished loading. */
  private shown = '';
  private finished = '';
  /** The HTTP status of each loading document, by its loader. */
  private readonly statuses = new Map<string, number>();

  constructor(
    private readonly page: EventEmitter,
    private readonly frames: Frames,
  ) {}

  follow(session: Session): void {
    session.on('Page.frameStartedNavigating', ({ frameId, url, navigationType }) => {
      const frame = this.frames.withToken(frameId);
      const isSameDocument = /sameDocument/i.test(navigationType);
      const details = this.detailsOf(frame, fromBrowser(url), isSameDocument);
      if (frame) raise(this.page, 'did-start-navigation', details, details.url, isSameDocument);
    });
    session.on('Page.frameStartedLoading', ({ frameId }) => {
      if (frameId !== this.frames.main.frameToken) return;
      this.isLoading = true;
      this.page.emit('did-start-loading');
    });
    session.on('Page.frameNavigated', ({ frame }) => this.arrive(frame));
    session.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      const { isMainFrame, frame } = this.detailsOf(this.frames.withToken(frameId), '');
      const place = [isMainFrame, frame?.processId, frame?.routingId];
      raise(this.page, 'did-navigate-in-page', {}, fromBrowser(url), ...place);
    });
    session.on('Page.lifecycleEvent', ({ frameId, loaderId, name }) => {
      if (frameId !== this.frames.main.frameToken || loaderId !== this.shown) return;
      if (name === 'DOMContentLoaded') this.page.emit('dom-ready');
      // On a display, a hidden window may not paint before it is shown.
      if (name === 'firstContentfulPaint' || (name === 'load' && !isHeadless)) {
        this.page.emit('first-paint');
      }
      if (name === 'load') this.finish(loaderId);
    });
  }

  noteStatus({ networkId, responseStatusCode }: Paused): void {
    if (networkId && responseStatusCode) this.statuses.set(networkId, responseStatusCode);
  }

  private arrive({ id, loaderId, parentId, url, unreachableUrl }: Protocol.Page.Frame): void {
    const frame = this.frames.withToken(id);
    if (!frame) return;
    const isMain = !parentId;
    if (isMain) this.shown = loaderId;
    const place = [isMain, frame.processId, frame.routingId];
    if (unreachableUrl) {
      const failed = fromBrowser(unreachableUrl);
      // `loadURL` reports the failure of the program's own loads.
      if (!isMain || failed !== this.wanted) this.reportFailure('ERR_FAILED', failed, place);
      return;
    }
    const status = this.statuses.get(loaderId) ?? (/^https?:/.test(url) ? 200 : -1);
    const result = [frame.url, status, STATUS_CODES[status] ?? ''];
    this.statuses.delete(loaderId);
    raise(this.page, 'did-frame-navigate', {}, ...result, ...place);
    if (isMain) raise(this.page, 'did-navigate', {}, ...result);
  }

  private finish(loader: string): void {
    this.finished = loader;
    this.isLoading = false;
    this.page.emit('did-finish-load');
    this.page.emit('did-stop-loading');
  }

  /** Returns whether the listeners allow a navigation that a page has started. */
  allows({ frameId, request, redirectedRequestId }: Paused): boolean {
    const frame = this.frames.withToken(frameId);
    const url = fromBrowser(request.url + (request.urlFragment ?? ''));
    const details = this.detailsOf(frame, url);
    const { isMainFrame } = details;
    if (isMainFrame && url === this.wanted) return true;
    if (redirectedRequestId) {
      return !raise(this.page, 'will-redirect', details, url, false, isMainFrame).defaultPrevented;
    }
    if (raise(this.page, 'will-frame-navigate', details).defaultPrevented) return false;
    return !isMainFrame || !raise(this.page, 'will-navigate', details, url).defaultPrevented;
  }

  private detailsOf(frame: Frame | undefined, url: string, isSameDocument = false) {
    const isMainFrame = frame === this.frames.main;
    return { url, isSameDocument, isMainFrame, frame: frame?.asElectron ?? null };
  }

  async load(session: Session, url: string): Promise<void> {
    this.wanted = url;
    this.isLoading = true;
    const { errorText, loaderId } = await session.send('Page.navigate', { url: toBrowser(url) });
    if (errorText) throw this.fail(errorText.replace('net::', ''), url);
    if (!loaderId) return; // only the position within the document has changed
    if (this.finished !== loaderId) await this.settled();
    if (this.finished !== loaderId) throw this.fail('ERR_ABORTED', url);
  }

  reload(session: Session): void {
    this.wanted = this.frames.main.url;
    session.sendAndForget('Page.reload');
  }

  settled(): Promise<void> {
    return new Promise((resolve) => {
      for (const event of ['did-stop-loading', 'render-process-gone', 'destroyed']) {
        this.page.once(event, () => resolve());
      }
    });
  }

  private fail(error: string, url: string): LoadError {
    this.isLoading = false;
    return this.reportFailure(error, url, [true, 1, 1]);
  }

  private reportFailure(code: string, url: string, place: unknown[]): LoadError {
    const error = new LoadError(code, url);
    for (const event of ['did-fail-provisional-load', 'did-fail-load']) {
      raise(this.page, event, {}, error.errno, code, url, ...place);
    }
    return error;
  }
}
