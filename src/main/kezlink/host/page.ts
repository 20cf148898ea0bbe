import { realpath, stat } from 'node:fs/promises';
import { basename } from 'node:path';
import type { Arrival } from '#shared/entrance/arrival';
import type { DockState } from '#shared/entrance/dock';
import type { Rect } from '#shared/entrance/rect';
import type { AnyPush, Channel, PayloadOf } from '#shared/ipc/entry';
import { KEZLINK_HOST_CHANNELS as channels } from '#shared/ipc/roomHost';
import type { HostRoom } from '#shared/rooms/pack';
import { pushTo } from '../../windows/push';
import type { ToHost } from '../pipe';
import { PACK_FILE_MAX_BYTES } from '../rooms/packs';
import { servePictures } from '../rooms/scheme';

/** What the page is told again when it loads anew, in this order. */
interface Kept {
  fps: number;
  busy: boolean;
  layout: { workArea: Rect };
  dockState: DockState;
  voice?: boolean;
  arrival?: Arrival;
  room?: HostRoom;
}
const KEPT = ['fps', 'busy', 'layout', 'dockState', 'voice', 'arrival', 'room'] as const;

/** The page that draws the room, as far as it is told things. */
export class RoomPage {
  isReady = false;

  constructor(private readonly kept: Kept) {}

  get hasRoom(): boolean {
    return this.kept.room !== undefined;
  }

  /** Tells the page what it has to know now. */
  keep(change: Partial<Kept>): void {
    Object.assign(this.kept, change);
    for (const key of KEPT) if (key in change) this.sendKept(key);
  }

  /** It listens from now on. */
  onReady(): void {
    this.isReady = true;
    for (const key of KEPT) if (this.kept[key] !== undefined) this.sendKept(key);
  }

  private sendKept(key: (typeof KEPT)[number]): void {
    this.send(channels[key] as Channel<AnyPush>, this.kept[key]);
  }

  /** Tells it what happens just now; lost on a page that doesn't listen yet. */
  send<E extends AnyPush>(
    channel: Channel<E>,
    ...payload: PayloadOf<E> extends void ? [] : [PayloadOf<E>]
  ): void {
    if (this.isReady) pushTo('kezlink-host', channel, ...payload);
  }
}

/** The pictures of the room that is shown: the page gets no others. */
export class RoomPictures {
  private files: ReadonlyMap<string, string> = new Map();

  constructor() {
    servePictures(async (pack, path) => {
      const file = this.files.get(`${pack}/${path}`);
      if (!file || (await realpath(file)) !== file) return null;
      const facts = await stat(file);
      return facts.isFile() && facts.size <= PACK_FILE_MAX_BYTES ? file : null;
    });
  }

  allow({ payload, files, portraitFile }: Extract<ToHost, { type: 'room' }>): void {
    this.files = new Map([
      ...files.map(([path, file]) => [`${payload.pack?.id}/${path}`, file] as const),
      ...(portraitFile ? [[`_portrait/${basename(portraitFile)}`, portraitFile] as const] : []),
    ]);
  }
}
