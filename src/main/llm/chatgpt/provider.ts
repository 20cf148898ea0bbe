import { unlessAborted } from '../../service/unlessAborted';
import { toModelResult } from '../adapters';
import { withinDeadline } from '../deadline';
import { limitedFetch } from '../http';
import type { ModelProvider, ModelRequest, ModelResult } from '../types';
import { getAccessToken } from './accessToken';
import type { AccessToken } from './accounts';
import { chatgptApi } from './endpoints';
import { ChatgptError } from './errors';
import type { ChosenModel } from './modelList';
import { chatgptFailure, classifyResponsesError } from './responsesError';
import { readResponse } from './responsesReply';
import { toResponsesBody } from './responsesRequest';
import { assertUsable, reportError } from './session';
import { TextGate } from './textGate';

const DEFAULT_TIMEOUT_MS = 45_000;

/** Answers with what the plan of the active ChatGPT account includes. */
export function createChatgptProvider(chosen: ChosenModel): ModelProvider {
  const kind = 'chatgpt';
  return {
    backend: 'local',
    kind,
    model: chosen.model,
    vision: chosen.vision,
    streaming: true,
    async call(request) {
      await assertUsable();
      const { timeoutMs = DEFAULT_TIMEOUT_MS, signal } = request;
      return withinDeadline(kind, { timeoutMs, signal }, async (signal, rearm) => {
        const token = await unlessAborted(getAccessToken(), signal);
        const answer = (token: AccessToken) => respond(request, chosen, { token, signal, rearm });
        try {
          return await answer(token).catch((error) => tryFreshToken(error, token, answer));
        } catch (error) {
          reportError(error, token.accountId);
          throw error;
        }
      });
    },
  };
}

const isAuthFailure = (error: unknown): error is ChatgptError =>
  error instanceof ChatgptError && error.code === 'CHATGPT_AUTH';

async function tryFreshToken<T>(
  error: unknown,
  old: AccessToken,
  answer: (token: AccessToken) => Promise<T>,
): Promise<T> {
  if (!isAuthFailure(error)) throw error;
  const fresh = await getAccessToken({ refused: old.token });
  if (fresh.token === old.token) throw error;
  return answer(fresh).catch((error) => {
    if (!isAuthFailure(error)) throw error;
    const { apiCode } = error;
    const isForbidden = apiCode === 'subscription_sharing_invalid_user';
    throw chatgptFailure(isForbidden ? 'CHATGPT_FORBIDDEN' : 'CHATGPT_AUTH_REJECTED', { apiCode });
  });
}

interface Asking {
  token: AccessToken;
  signal: AbortSignal;
  rearm: () => void;
}

async function respond(
  request: ModelRequest,
  chosen: ChosenModel,
  { token, signal, rearm }: Asking,
): Promise<ModelResult> {
  const init = {
    method: 'POST',
    headers: {
      'content-type': 'application/json',
      accept: 'text/event-stream',
      authorization: `Bearer ${token.token}`,
    },
    body: JSON.stringify(toResponsesBody(request, chosen)),
    signal,
  };
  const response = await limitedFetch(`${chatgptApi()}/responses`, init, rearm);
  if (!response.ok || !response.body) {
    throw classifyResponsesError(await response.text().catch(() => ''), response.status);
  }
  const gate = new TextGate((text) => request.onTextDelta?.(text), request);
  const { usage, ...reply } = await readResponse(response.body, gate);
  const cached = usage?.input_tokens_details?.cached_tokens ?? 0;
  const result = toModelResult(request, {
    ...reply,
    usage: {
      input: Math.max((usage?.input_tokens ?? 0) - cached, 0),
      output: usage?.output_tokens,
      cached,
    },
  });
  for (const block of result.content) request.onContentBlock?.(block);
  return { ...result, stopReason: result.stopReason ?? 'end_turn' };
}
