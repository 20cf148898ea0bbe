import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import { errorMessageOf } from '#shared/ipc/rejection';
import { PROVIDER_REGION_COPY, providerFromRegionMessage } from '#shared/providerRegion';
import { t } from '../i18n/lang';

const SIGN_IN_AGAIN = msg(
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.",
);
const TOO_SLOW = msg(
  'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.',
);
const DISK_FULL = msg(
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.",
);
const DISK_CLOSED = msg(
  "i can't reply: kez isn't allowed to write to its folder, so our chat can't be saved. check who may write there, then try again.",
);

interface Excuse {
  line: Message;
  /** The same line may be answered in a moment, without the user doing anything. */
  passes?: true;
  values?: Record<string, string>;
}

const OUT_OF_REACH: Excuse = {
  line: msg("i can't reach the AI service. check your connection, then try again."),
  passes: true,
};
const BUSY: Excuse = {
  line: msg('the AI service is busy right now. try again in a minute.'),
  passes: true,
};
const NOT_NOW: Excuse = {
  line: msg("sorry, i couldn't reply just now. try again in a moment?"),
  passes: true,
};

/** What a companion says when she can't answer, by the code of the failure. */
const LINES: Readonly<Record<string, Message>> = {
  LOCAL_NO_API_KEY: msg(
    "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.",
  ),
  LLM_TIMEOUT: TOO_SLOW,
  OLLAMA_UNREACHABLE: msg(
    "i can't reach Ollama. make sure the Ollama app is running, then try again.",
  ),
  OLLAMA_MODEL_MISSING: msg(
    "Ollama doesn't have the model picked in Playtime. download it in Ollama or pick another model.",
  ),
  CHATGPT_USAGE_LIMIT: msg(
    "i can't reply: your ChatGPT plan's usage limit is reached. check Manage usage in ChatGPT, or pick another AI option in Playtime.",
  ),
  CHATGPT_AUTH_REJECTED: msg(
    "i can't reply: ChatGPT needs you to sign in again. use Continue with ChatGPT in the popup or in Playtime.",
  ),
  CHATGPT_SIGNED_OUT: SIGN_IN_AGAIN,
  CHATGPT_PLAN_DISABLED: SIGN_IN_AGAIN,
  CHATGPT_NOT_ELIGIBLE: msg(
    "i can't reply: this ChatGPT account can't be used here (it needs Plus or Pro). try another account or AI option in Playtime.",
  ),
  CHATGPT_FORBIDDEN: msg(
    "i can't reply: ChatGPT plan use isn't available here right now, maybe because of your region or plan. pick another AI option in Playtime.",
  ),
  CHATGPT_REQUEST_REJECTED: msg(
    "i can't reply: ChatGPT didn't accept the request, so requests are paused. press Try again in the popup or in Playtime, or pick another AI option.",
  ),
  CHATGPT_UNSUPPORTED: msg(
    "i can't reply: your ChatGPT plan doesn't do what kez asked it for. pick another model or AI option in Playtime.",
  ),
  ENOSPC: DISK_FULL,
  EDQUOT: DISK_FULL,
  EACCES: DISK_CLOSED,
  EPERM: DISK_CLOSED,
  EROFS: DISK_CLOSED,
};

/** The same for failures that a model service's client words; the first match counts. */
const LINES_BY_WORDS: readonly [words: RegExp, line: Message][] = [
  [/timed out|no data from the stream/i, TOO_SLOW],
  [
    /\b401\b|authentication_error/,
    msg("i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime."),
  ],
  [
    /: insufficient_quota/,
    msg(
      "i can't reply: your account with the AI service has nothing left. top it up, or pick another AI option in Playtime.",
    ),
  ],
  [
    /: model_not_found/,
    msg(
      "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.",
    ),
  ],
];

function excuseFor(error: unknown): Excuse {
  if (isOutOfReach(error)) return OUT_OF_REACH;
  const message = errorMessageOf(error);
  const provider = providerFromRegionMessage(message);
  if (provider) return { line: PROVIDER_REGION_COPY, values: { provider: t(provider as Message) } };
  const line =
    LINES[codeOf(error) ?? ''] ?? LINES_BY_WORDS.find(([words]) => words.test(message))?.[1];
  if (line) return { line };
  return /\b429\b|overloaded/i.test(message) ? BUSY : NOT_NOW;
}

export function chatFailureLine(error: unknown): string {
  const { line, values } = excuseFor(error);
  return t(line, values);
}

export const mayPass = (error: unknown): boolean => excuseFor(error).passes === true;

/** Whether the connection is what failed. */
export const isOutOfReach = (error: unknown): boolean => codeOf(error) === 'OUT_OF_REACH';
