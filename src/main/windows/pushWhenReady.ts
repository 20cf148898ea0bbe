import { IpcChannel } from '#shared/ipc/contract';
import type { AnyPush, Channel } from '#shared/ipc/entry';
import { isPageReady, onPageReady } from './mainWindow';
import { type Payload, pushTo } from './push';

const HELD_PUSHES_MAX = 32;

interface HeldPush {
  channel: string;
  push: () => void;
}

let held: HeldPush[] = [];

/** Pushes to the main window's page, or to the next one if no page is ready. */
export function pushWhenReady<E extends AnyPush>(
  channel: Channel<E>,
  ...payload: Payload<E>
): void {
  const push = () => pushTo('main', channel, ...payload);
  if (isPageReady()) {
    push();
    return;
  }
  // Keep only the latest progress.
  if (channel === IpcChannel.app.updateProgress) {
    held = held.filter((news) => news.channel !== channel);
  }
  if (held.length < HELD_PUSHES_MAX) held.push({ channel, push });
}

onPageReady(() => {
  const news = held;
  held = [];
  for (const { push } of news) push();
});
