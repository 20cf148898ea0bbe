import type { EventEmitter } from 'node:events';
import type { Session } from './cdp';
import type { Frame } from './frame';
import type { Frames } from './frames';
import type { FromBridge, ToBridge } from './page/bridgeWorld';
import { BRIDGE_WORLD, POST, RECEIVE } from './page/scripts';

/** Returns how long a page may leave a message unanswered before it counts as hung. */
const hangMs = () => Number(process.env.BROWSER_SHELL_HANG_MS ?? 15_000);

/**
 * Splits a text: the protocol passes many small ones much faster than a large one. No part ends
 * within a character.
 */
const PARTS = /.{1,65536}(?![\udc00-\udfff])/gs;

type Listener = (message: FromBridge, frame: Frame | undefined, world: number) => void;

/** Passes messages between the main process and the bridge scripts of a page. */
export class BridgeLink {
  private session: Session | undefined;
  private unanswered = 0;
  private watch: NodeJS.Timeout | undefined;
  private hangs = false;

  constructor(
    private readonly page: EventEmitter,
    private readonly frames: Frames,
  ) {}

  async open(session: Session, listener: Listener): Promise<void> {
    this.session = session;
    session.on('Runtime.bindingCalled', ({ payload, executionContextId: world }) => {
      listener(JSON.parse(payload), this.frames.withContext(world), world);
    });
    await session.send('Runtime.addBinding', { name: POST, executionContextName: BRIDGE_WORLD });
  }

  /**
   * Sends a message to the top frame. It is lost if the frame's bridge script isn't running yet.
   */
  send(message: ToBridge): void {
    const { bridgeContext } = this.frames.main;
    if (bridgeContext !== undefined) void this.deliver(bridgeContext, message);
  }

  async deliver(world: number, message: ToBridge): Promise<void> {
    this.unanswered++;
    this.watch ??= setTimeout(() => this.reportHang(true), hangMs()).unref();
    try {
      const parts = JSON.stringify(message).match(PARTS) ?? [];
      const passed = parts.map((part, i) =>
        this.session?.send('Runtime.callFunctionOn', {
          functionDeclaration: `(part, isLast) => ${RECEIVE}(part, isLast)`,
          arguments: [{ value: part }, { value: i === parts.length - 1 }],
          executionContextId: world,
        }),
      );
      await Promise.all(passed);
    } catch {
      // The page has loaded another document, or has closed.
    }
    if (--this.unanswered > 0) return;
    clearTimeout(this.watch);
    this.watch = undefined;
    if (this.hangs) this.reportHang(false);
  }

  private reportHang(hangs: boolean): void {
    this.hangs = hangs;
    this.page.emit(hangs ? 'unresponsive' : 'responsive');
  }
}
