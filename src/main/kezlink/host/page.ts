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

/** The state that a page gets when it has loaded, in this order. */
interface PageState {
  fps: number;
  busy: boolean;
  layout: { workArea: Rect };
  dockState: DockState;
  voice?: boolean;
  arrival?: Arrival;
  room?: HostRoom;
}
const STATE_KEYS = ['fps', 'busy', 'layout', 'dockState', 'voice', 'arrival', 'room'] as const;

/** The page that draws the room. */
export class RoomPage {
  isReady = false;

  constructor(private readonly state: PageState) {}

  get hasRoom(): boolean {
    return this.state.room !== undefined;
  }

  /** Saves a part of the state and sends it to the page. */
  update(change: Partial<PageState>): void {
    Object.assign(this.state, change);
    for (const key of STATE_KEYS) if (key in change) this.sendState(key);
  }

  /** Called when the page has loaded and listens. */
  onReady(): void {
    this.isReady = true;
    for (const key of STATE_KEYS) if (this.state[key] !== undefined) this.sendState(key);
  }

  private sendState(key: (typeof STATE_KEYS)[number]): void {
    this.send(channels[key] as Channel<AnyPush>, this.state[key]);
  }

  /** Sends an event. A page that doesn't listen yet never gets it. */
  send<E extends AnyPush>(
    channel: Channel<E>,
    ...payload: PayloadOf<E> extends void ? [] : [PayloadOf<E>]
  ): void {
    if (this.isReady) pushTo('kezlink-host', channel, ...payload);
  }
}

/** Serves the pictures of the current room, and no others. */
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
