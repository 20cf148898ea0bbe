import { EventEmitter } from 'node:events';
import type { WebFrameMain } from 'electron';
import { type Like, named } from './lacking';
import { ownSchemes } from './schemes';

let lastNode = 0;

/** A frame of a page, while it exists. */
export class Frame extends EventEmitter implements Like<Frame, WebFrameMain> {
  readonly frameTreeNodeId = ++lastNode;
  readonly routingId = this.frameTreeNodeId;
  readonly processId = 1;
  readonly children = new Set<Frame>();
  frameToken = '';
  /** The world of the bridge script, once it runs in the frame's current document. */
  bridgeContext: number | undefined;
  url = '';
  name = '';
  detached = false;

  constructor(readonly parentFrame: Frame | null = null) {
    super();
    parentFrame?.children.add(this);
  }

  get parent(): WebFrameMain | null {
    return this.parentFrame?.asElectron ?? null;
  }

  get top(): WebFrameMain {
    return this.parentFrame?.top ?? this.asElectron;
  }

  get frames(): WebFrameMain[] {
    return [...this.children].map((frame) => frame.asElectron);
  }

  /** Includes this frame. */
  get framesInSubtree(): WebFrameMain[] {
    return [this.asElectron, ...[...this.children].flatMap((child) => child.framesInSubtree)];
  }

  get origin(): string {
    if (this.url.startsWith('file:')) return 'file://';
    const own = ownSchemes().find((scheme) => this.url.startsWith(`${scheme}://`));
    if (own) return `${own}://${new URL(this.url).host}`;
    return URL.canParse(this.url) ? new URL(this.url).origin : 'null';
  }

  get asElectron(): WebFrameMain {
    return this as unknown as WebFrameMain;
  }

  isDestroyed(): boolean {
    return this.detached;
  }
}

named('WebFrameMain', Frame.prototype);
