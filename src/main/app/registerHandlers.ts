import { registerCompanionsIpc } from '../companions/handlers';
import { registerConfigIpc } from '../config/handlers';
import { registerChatIpc } from '../conversation/handlers';
import { registerGamesIpc } from '../games/handlers';
import { registerHostedIpc } from '../hosted/handlers';
import { registerChatgptIpc } from '../llm/chatgpt/handlers';
import { registerModelsIpc } from '../llm/handlers';
import { registerOpenAtLoginIpc } from '../openAtLogin/handlers';
import { registerPermissionsIpc } from '../permissions/handlers';
import { registerAnalyticsIpc } from '../telemetry/handlers';
import { registerWindowIpc } from '../windows/handlers';
import { registerAppIpc } from './handlers';

/** Answers every channel. Runs before the first page loads, whose early requests find it ready. */
export function registerIpcHandlers(): void {
  registerCompanionsIpc();
  registerChatIpc();
  registerGamesIpc();
  registerConfigIpc();
  registerHostedIpc();
  registerModelsIpc();
  registerChatgptIpc();
  registerAppIpc();
  registerPermissionsIpc();
  registerOpenAtLoginIpc();
  registerWindowIpc();
  registerAnalyticsIpc();
}
