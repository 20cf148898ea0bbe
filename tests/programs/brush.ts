import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { IpcChannel } from '#shared/ipc/contract';

// Kez with somebody who presses the brush on the desktop, at each SIGUSR2.
process.on('SIGUSR2', async () => {
  const { pushTo } = await import('../../src/main/windows/push');
  const characterId = DEFAULT_CHARACTER_UUIDS.juk;
  pushTo('main', IpcChannel.kezlink.openRoomEditor, {
    characterId,
    openedFrom: 'dock',
    desktop: false,
  });
});
await import('../../src/main/app/index');
