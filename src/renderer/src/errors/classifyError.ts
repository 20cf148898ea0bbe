import { codeOf } from '#shared/codedError';
import { errorMessageOf } from '#shared/ipc/rejection';
import { t } from '../i18n/lang';
import { type ErrorClass, errorCopyText, hasErrorCopy } from './errorCopy';
import { userFacingDetail } from './userFacingError';

/** Words in a lower-case message that tell the class of the error; the first match counts. */
const TELLTALES: readonly [cls: ErrorClass, patterns: readonly RegExp[]][] = [
  ['KEYCHAIN_LOCKED', [/keychain|safestorage|encryption.*unavailable|decrypt/s]],
  ['INVALID_API_KEY', [/invalid.*api.*key|\b401\b|unauthorized|x-api-key/s]],
  ['RATE_LIMITED', [/\b429\b|rate.?limit|throttl/s]],
  ['NETWORK_OFFLINE', [/enotfound|enetunreach|getaddrinfo|dns|offline/]],
  ['UNSUPPORTED_MC_VERSION', [/(unsupported|incompatible).*version|version.*not.*support/s]],
  ['ONLINE_MODE_REJECTED', [/online_mode_rejected|unverified_username|failed to verify username/]],
  [
    'MODDED_HOST_REJECTED',
    [
      /modded_host_rejected|\b(fml|forge|quilt)\b|neoforge/,
      /^(?=.*fabric).*(mod|require)/s,
      /^(?=.*\bmods?\b).*\b(requires?|install|installed)\b/s,
    ],
  ],
  ['LAN_NOT_OPEN', [/\blan\b|multicast|econnreset|connection reset|kicked/]],
  ['BOT_START_TIMEOUT', [/timeout|did not signal ready/]],
];

/** The class of a failed request that concerns a game or a key, and what to show for it. */
export function classifyRendererError(error: unknown): { class: ErrorClass; copy: string } {
  const message = errorMessageOf(error);
  const code = codeOf(error);
  const cls =
    code === 'OUT_OF_REACH'
      ? 'NETWORK_OFFLINE'
      : code && hasErrorCopy(code)
        ? code
        : classByWords(message.toLowerCase());
  if (cls) return { class: cls, copy: errorCopyText(cls, t, message) };
  const detail = userFacingDetail(error)
    ?.replace(/[^.!?。！？]$/, '$&.')
    .replace(/[.!?]$/, '$& ');
  return {
    class: 'BOT_CRASH',
    copy: t('Something went wrong. {detail}Try again.', { detail: detail ?? '' }),
  };
}

const classByWords = (text: string): ErrorClass | undefined =>
  TELLTALES.find(([, patterns]) => patterns.some((pattern) => pattern.test(text)))?.[0];
