import { errorMessageOf } from '#shared/ipc/rejection';
import { providerFromRegionMessage } from '#shared/providerRegion';

/** What a companion says when she can't answer, by the words of the failure; the first match counts. */
const LINES: readonly [failure: RegExp, line: string][] = [
  [
    /LOCAL_NO_API_KEY/,
    "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.",
  ],
  [
    /OLLAMA_UNREACHABLE/,
    "i can't reach Ollama. make sure the Ollama app is running, then try again.",
  ],
  [
    /OLLAMA_MODEL_MISSING/,
    "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.",
  ],
  [
    /CHATGPT_USAGE_LIMIT/,
    "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.",
  ],
  [
    /CHATGPT_AUTH_REJECTED/,
    "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.",
  ],
  [
    /CHATGPT_(SIGNED_OUT|PLAN_DISABLED)/,
    "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.",
  ],
  [
    /CHATGPT_NOT_ELIGIBLE/,
    "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.",
  ],
  [
    /CHATGPT_FORBIDDEN/,
    "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.",
  ],
  [
    /CHATGPT_REQUEST_REJECTED/,
    "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.",
  ],
  // These come last: a failure with a code of its own may quote such words.
  [
    /LLM_TIMEOUT|timed out|no data from the stream/i,
    'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.',
  ],
  [
    /\b401\b|authentication_error/,
    "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.",
  ],
  [
    /connection (error|to \S+ failed)|fetch failed|ECONN|ENOTFOUND|EAI_AGAIN/i,
    "i can't reach the AI service. check your connection, then try again.",
  ],
];

export function chatFailureLine(error: unknown): string {
  const message = errorMessageOf(error);
  const provider = providerFromRegionMessage(message);
  if (provider) return `${provider} does not support your region.`;
  const line = LINES.find(([failure]) => failure.test(message))?.[1];
  return line ?? "sorry, i couldn't reply just now. try again in a moment?";
}
