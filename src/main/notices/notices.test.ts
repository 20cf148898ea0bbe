import { expect, test, vi } from 'vitest';
import type { ChatgptStatus } from '#shared/chatgpt';
import { chatgptStatus } from '../llm/chatgpt/status';
import { freshUserData } from '../profile/freshUserData';
import { getStartupPopup, refreshNotices } from './notices';

const SITE = 'https://site.example';
const entry = { id: 'plan', url: `${SITE}/popup/plan`, skipIf: 'chatgpt-connected' };
vi.mock('./feed', () => ({
  fetchFeed: async () => ({ popup: entry }),
  popupOrigins: () => [SITE],
}));
vi.mock('../llm/chatgpt/status');

freshUserData();

test('the offer to connect ChatGPT is hidden from users who have', async () => {
  const account = { id: 'a', email: null, label: '', signedIn: true, planEnabled: false };
  const connected = (planEnabled: boolean) =>
    vi.mocked(chatgptStatus).mockResolvedValue({
      accounts: [{ ...account, planEnabled }],
      activeId: 'a',
    } as Partial<ChatgptStatus> as ChatgptStatus);

  connected(false);
  await refreshNotices('startup');
  expect(await getStartupPopup()).toMatchObject({ id: 'plan' });
  connected(true);
  expect(await getStartupPopup()).toBeNull();
  vi.mocked(chatgptStatus).mockRejectedValue(new Error('locked'));
  expect(await getStartupPopup()).toMatchObject({ id: 'plan' });
});
