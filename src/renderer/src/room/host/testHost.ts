import type { Mock } from 'vitest';
import { type KezRoomHost, kezRoomHost } from '#shared/ipc/roomHost';
import { pushToListeners, standIns } from '../../link/testKez';

type Name = keyof KezRoomHost;
type PushName = Extract<Name, `on${string}`>;

/** Takes the host's place: `vi.mock('./roomHost', () => import('./testHost'))`. */
export const roomHost = standIns({ kezlinkHost: kezRoomHost }) as {
  [N in Exclude<Name, PushName>]: Mock<KezRoomHost[N]>;
} & Pick<KezRoomHost, PushName>;

/** Tells the page something, as the host does. */
export const hostSays: <N extends PushName>(
  name: N,
  ...payload: Parameters<Parameters<KezRoomHost[N]>[0]>
) => void = pushToListeners;
