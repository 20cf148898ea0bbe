import { CHATGPT_USAGE_URL } from '#shared/chatgpt';
import { kez } from '../link/kez';

/** Opens ChatGPT's page with the remaining usage in the browser. */
export function openChatgptUsage(): void {
  kez.openExternal(CHATGPT_USAGE_URL).catch(() => {});
}
