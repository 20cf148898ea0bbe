import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { IpcChannel } from '#shared/ipc/contract';

// Kez, with a user who clicks the room's brush on the desktop at each SIGUSR2.
process.on('SIGUSR2', async () => {
  const { askMainWindow } = await import('../../src/main/windows/mainWindow');
  const characterId = DEFAULT_CHARACTER_UUIDS.juk;
  askMainWindow(IpcChannel.kezlink.openRoomEditor, {
    characterId,
    openedFrom: 'dock',
    desktop: false,
  });
});
await import('../../src/main/app/index');
