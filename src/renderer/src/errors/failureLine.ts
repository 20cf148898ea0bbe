import { codeOf } from '#shared/codedError';
import { DECLINED_LINE } from '#shared/declined';
import { FAILURE_LINE } from '#shared/failureLine';
import { type Message, msg } from '#shared/i18n/message';
import { errorMessageOf } from '#shared/ipc/rejection';
import { PROVIDER_REGION_COPY, providerFromRegionMessage } from '#shared/providerRegion';
import { t } from '../i18n/lang';

const SIGN_IN_AGAIN = msg(
  "i can't reply: your ChatGPT sign-in needs attention. continue with ChatGPT in Playtime to fix it.",
);
const DISK_FULL = msg(
  "i can't reply: this computer's disk is full, so our chat can't be saved. make some room, then try again.",
);
const DISK_CLOSED = msg(
  "i can't reply: Kez isn't allowed to write to its folder, so our chat can't be saved. check the folder's permissions, then try again.",
);

const OUT_OF_REACH = msg("i can't reach the AI service. check your connection, then try again.");
const BUSY = msg('the AI service is busy right now. try again in a minute.');

const CERTIFICATE_DATE = msg(
  "i can't reach the AI service. check your connection and this computer's date, then try again.",
);
const PROXY_LOGIN = msg(
  "i can't reach the AI service: this network's proxy asks for a password, which Kez can't enter. try another network, or ask whoever runs this one to let Kez through.",
);

/** A companion's words when she can't answer, by error code. */
const LINES: Readonly<Record<string, Message>> = {
  LOCAL_NO_API_KEY: msg(
    "i can't reply: you're in local mode but no API key is saved. add one in Playtime, or switch to managed billing.",
  ),
  OUT_OF_REACH,
  LLM_DECLINED: DECLINED_LINE,
  CERTIFICATE_DATE,
  PROXY_LOGIN,
  INVALID_API_KEY: msg(
    "i can't reply: the AI service didn't accept your key or sign-in. check it in Playtime.",
  ),
  LLM_SIGNED_OUT: msg(
    "i can't reply: you're no longer signed in to Kez. sign in again, or pick another AI option in Playtime.",
  ),
  LLM_NO_CREDIT: msg(
    "i can't reply: your AI service account is out of credit. add some, or pick another AI option in Playtime.",
  ),
  LLM_MODEL_MISSING: msg(
    "i can't reply: the AI service doesn't offer the model picked in Playtime. pick another one there.",
  ),
  LLM_TIMEOUT: msg(
    'sorry, the model took too long to answer. try again, or pick a faster model in Playtime.',
  ),
  LLM_SILENT: msg(
    'the model sent nothing. check your connection, then try again, or pick a faster model in Playtime.',
  ),
  RATE_LIMITED: BUSY,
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
  CHATGPT_AUTH: SIGN_IN_AGAIN,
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
    "i can't reply: your ChatGPT plan doesn't do what Kez asked it for. pick another model or AI option in Playtime.",
  ),
  CHATGPT_RATE_LIMITED: BUSY,
  CHATGPT_UNAVAILABLE: BUSY,
  ENOSPC: DISK_FULL,
  EDQUOT: DISK_FULL,
  EACCES: DISK_CLOSED,
  EPERM: DISK_CLOSED,
  EROFS: DISK_CLOSED,
};

/** Returns the provider that refuses the user's region; `null` for other errors. */
const refusingProvider = (error: unknown) => providerFromRegionMessage(errorMessageOf(error));

const lineFor = (error: unknown): Message =>
  refusingProvider(error) ? PROVIDER_REGION_COPY : (LINES[codeOf(error) ?? ''] ?? FAILURE_LINE);

export const chatFailureLine = (error: unknown): string =>
  t(lineFor(error), { provider: t((refusingProvider(error) ?? '') as Message) });

/** Tells whether the same line may be answered a moment later without any action by the user. */
export const mayPass = (error: unknown): boolean =>
  [OUT_OF_REACH, BUSY, FAILURE_LINE].includes(lineFor(error));

/** Tells whether the connection has failed. */
export const isOutOfReach = (error: unknown): boolean =>
  ['OUT_OF_REACH', 'CERTIFICATE_DATE', 'PROXY_LOGIN'].includes(codeOf(error) ?? '');
