import { registerAppIpc } from './app';
import { registerChatIpc } from './chat';
import { registerCompanionsIpc } from './companions';
import { registerConfigIpc } from './config';
import { registerModelsIpc } from './models';
import { registerWindowIpc } from './window';

/** Answers every channel. Runs before the first page loads, whose early requests find it ready. */
export function registerIpcHandlers(): void {
  registerCompanionsIpc();
  registerChatIpc();
  registerConfigIpc();
  registerModelsIpc();
  registerAppIpc();
  registerWindowIpc();
}
