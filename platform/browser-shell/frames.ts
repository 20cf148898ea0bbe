import { fromBrowser } from './addresses';
import type { Session } from './cdp';
import { Frame } from './frame';
import { BRIDGE_WORLD } from './page/scripts';

/** The current frames of a page, and the worlds of their bridge scripts. */
export class Frames {
  readonly main = new Frame();
  private readonly byToken = new Map<string, Frame>();
  private readonly byContext = new Map<number, Frame>();

  follow(session: Session, mainToken: string, onBridge: (frame: Frame) => void): void {
    this.main.frameToken = mainToken;
    this.byToken.set(mainToken, this.main);

    session.on('Page.frameAttached', ({ frameId, parentFrameId }) => {
      const parent = this.byToken.get(parentFrameId);
      if (parent) this.add(frameId, parent);
    });
    session.on('Page.frameDetached', ({ frameId }) => this.remove(frameId));
    session.on('Page.frameNavigated', ({ frame: { id, url, urlFragment, name } }) => {
      const frame = this.byToken.get(id);
      if (frame) Object.assign(frame, { url: fromBrowser(url + (urlFragment ?? '')), name });
    });
    session.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      const frame = this.byToken.get(frameId);
      if (frame) frame.url = fromBrowser(url);
    });

    session.on('Runtime.executionContextCreated', ({ context }) => {
      const frame = this.byToken.get(context.auxData?.frameId);
      if (!frame || context.name !== BRIDGE_WORLD) return;
      frame.bridgeContext = context.id;
      this.byContext.set(context.id, frame);
      onBridge(frame);
    });
    session.on('Runtime.executionContextDestroyed', ({ executionContextId: id }) => {
      const frame = this.byContext.get(id);
      if (frame?.bridgeContext === id) frame.bridgeContext = undefined;
      this.byContext.delete(id);
    });
    session.on('Runtime.executionContextsCleared', () => {
      for (const frame of this.byContext.values()) frame.bridgeContext = undefined;
      this.byContext.clear();
    });
  }

  withToken(token: string | undefined): Frame | undefined {
    return token === undefined ? undefined : this.byToken.get(token);
  }

  withContext(id: number): Frame | undefined {
    return this.byContext.get(id);
  }

  private add(token: string, parent: Frame): void {
    const frame = new Frame(parent);
    frame.frameToken = token;
    this.byToken.set(token, frame);
  }

  private remove(token: string): void {
    const frame = this.byToken.get(token);
    if (!frame || frame === this.main) return;
    for (const child of frame.children) this.remove(child.frameToken);
    frame.detached = true;
    frame.parentFrame?.children.delete(frame);
    this.byToken.delete(token);
  }
}
