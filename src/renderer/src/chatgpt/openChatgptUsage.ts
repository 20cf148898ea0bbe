import { CHATGPT_USAGE_URL } from '#shared/chatgpt';
import { kez } from '../link/kez';

/** Shows in the browser what is left of the plan. */
export function openChatgptUsage(): void {
  kez.openExternal(CHATGPT_USAGE_URL).catch(() => {});
}
