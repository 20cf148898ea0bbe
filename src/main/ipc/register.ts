import { registerAppIpc } from './app';
import { registerChatIpc } from './chat';
import { registerCompanionsIpc } from './companions';
import { registerConfigIpc } from './config';
import { registerGamesIpc } from './games';
import { registerModelsIpc } from './models';
import { registerOpenAtLoginIpc } from './openAtLogin';
import { registerPermissionsIpc } from './permissions';
import { registerWindowIpc } from './window';

/** Answers every channel. Runs before the first page loads, whose early requests find it ready. */
export function registerIpcHandlers(): void {
  registerCompanionsIpc();
  registerChatIpc();
  registerGamesIpc();
  registerConfigIpc();
  registerModelsIpc();
  registerAppIpc();
  registerPermissionsIpc();
  registerOpenAtLoginIpc();
  registerWindowIpc();
}
