import { afterEach, expect, test, vi } from 'vitest';
import type { ToBot } from '#shared/games/botMessages';
import { updateConfig } from '../../config/store';
import { setAuthState } from '../../hosted/authState';
import { getClient } from '../../hosted/client';
import { setAiBackendKind } from '../../llm/backendKind';
import { answerInBrowser } from '../../llm/chatgpt/answerInBrowser';
import { signOutChatgpt } from '../../llm/chatgpt/session';
import { signInChatgpt } from '../../llm/chatgpt/signIn';
import { saveApiKey } from '../../llm/keys';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { readUsageSummary } from '../../llm/usage/ledger';
import { ModelAccess } from './modelAccess';

const scripted = scriptedCloud();

let access: ModelAccess | undefined;
afterEach(() => {
  access?.close();
  setAuthState({ kind: 'local' });
  vi.restoreAllMocks();
});

/** What one bot receives, and which errors the user sees. */
function aBot() {
  const messages: ToBot[] = [];
  const troubles: (string | undefined)[] = [];
  access = new ModelAccess('local', {
    post: (message) => messages.push(message) > 0,
    changed: (trouble) => troubles.push(trouble?.code),
  });
  return { access, messages, troubles };
}

test('a running bot follows a switch from the hosted service to the user’s own key', async () => {
  await setAiBackendKind('cloud-proxy');
  const { access, messages, troubles } = aBot();
  const baseURL = scripted.cloud.apiUrl;
  expect(await access.open()).toEqual({ cloudMode: { baseURL, authToken: 'kez-guest' } });
  access.onMessage({ type: 'llm-usage', model: 'hosted', usage: { input_tokens: 7 } });

  await setAiBackendKind('local');
  await vi.waitFor(() => expect(troubles).toEqual(['INVALID_API_KEY']));
  const provider_config = { openai: { model: ' gpt-5 ', base_url: '' } };
  await updateConfig((config) => ({ ...config, provider: 'openai', provider_config }));
  await saveApiKey('sk-own');
  const llm = { provider: 'openai', api_key: 'sk-own', model: 'gpt-5' };
  await vi.waitFor(() =>
    expect(messages.at(-1)).toEqual({ type: 'backend-switch', apiKey: 'sk-own', llm }),
  );
  expect(troubles.at(-1)).toBeUndefined();
  access.onMessage({ type: 'llm-usage', model: 'gpt-5', usage: { input_tokens: 5 } });
  // The hosted service costs nothing.
  await vi.waitFor(async () => expect((await readUsageSummary()).tokensMonth).toBe(5));
});

test('a bot with a refused token gets a new one, but not every second', async () => {
  const { accounts } = scripted.cloud;
  accounts.add('sam@example.com', 'open sesame');
  await (await getClient()).auth.signInWithPassword({
    email: 'sam@example.com',
    password: 'open sesame',
  });
  setAuthState({
    kind: 'signed_in',
    user: { id: '', email: '', emailVerified: true, createdAt: '' },
  });
  await setAiBackendKind('cloud-proxy');
  const { access, messages } = aBot();
  const latest = () => accounts.state.sessions.at(-1)?.accessToken;
  const first = latest();
  expect(await access.open()).toMatchObject({ cloudMode: { authToken: first } });
  access.onMessage({ type: 'request-jwt' });
  access.onMessage({ type: 'request-jwt' });
  await vi.waitFor(() => expect(latest()).not.toBe(first));
  await vi.waitFor(() => expect(messages.at(-1)).toEqual({ type: 'jwt', jwt: latest() }));
  expect(accounts.state.sessions).toHaveLength(1);
});

test('a bot learns at once that an expired sign-in can’t be renewed', async () => {
  await setAiBackendKind('cloud-proxy');
  const { access, messages } = aBot();
  await access.open();
  for (const times of [1, 2]) {
    access.onMessage({ type: 'request-jwt' });
    const answers = () => messages.filter(({ type }) => type === 'jwt');
    await vi.waitFor(() => expect(answers()).toHaveLength(times));
  }
  expect(messages.at(-1)).toEqual({ type: 'jwt', jwt: 'kez-guest' });
});

test('a bot uses the ChatGPT plan until the user signs out', async () => {
  answerInBrowser(scripted.cloud);
  await updateConfig((config) => ({ ...config, provider: 'chatgpt', ai_backend_kind: 'local' }));
  await expect(aBot().access.open()).rejects.toThrow('CHATGPT_SIGNED_OUT');
  await signInChatgpt();
  const { access, messages } = aBot();
  expect(await access.open()).toMatchObject({
    apiKey: '',
    llm: { provider: 'chatgpt', model: 'gpt-6-luna', vision: true },
  });
  access.onMessage({ type: 'request-chatgpt-token', force: true });
  await vi.waitFor(() => expect(messages.at(-1)).toMatchObject({ token: expect.any(String) }));
  await signOutChatgpt();
  expect(messages.at(-1)).toMatchObject({ token: null, code: 'CHATGPT_SIGNED_OUT' });
});
