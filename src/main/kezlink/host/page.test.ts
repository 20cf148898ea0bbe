import { expect, test, vi } from 'vitest';
import { KEZLINK_HOST_CHANNELS as channels } from '#shared/ipc/roomHost';
import { pushTo } from '../../windows/push';
import { RoomPage } from './page';

vi.mock('../../windows/push');

test('a page that loads while the companion speaks is told so', () => {
  const page = new RoomPage({
    fps: 30,
    busy: false,
    layout: { workArea: { x: 0, y: 0, w: 1, h: 1 } },
    dockState: { deafened: false, offer: 'none' },
  });
  page.update({ voice: true });
  expect(pushTo).not.toHaveBeenCalled();
  page.onReady();
  expect(pushTo).toHaveBeenCalledWith('kezlink-host', channels.voice, true);
});
