import type { Mock } from 'vitest';
import { type KezRoomHost, kezRoomHost } from '#shared/ipc/roomHost';
import { pushToListeners, standIns } from '../../link/testKez';

type Name = keyof KezRoomHost;
type PushName = Extract<Name, `on${string}`>;

/** Replaces the host in tests: `vi.mock('./roomHost', () => import('./testHost'))`. */
export const roomHost = standIns({ kezlinkHost: kezRoomHost }) as {
  [N in Exclude<Name, PushName>]: Mock<KezRoomHost[N]>;
} & Pick<KezRoomHost, PushName>;

/** Pushes a message to the page, as the host does. */
export const pushFromHost: <N extends PushName>(
  name: N,
  ...payload: Parameters<Parameters<KezRoomHost[N]>[0]>
) => void = pushToListeners;
