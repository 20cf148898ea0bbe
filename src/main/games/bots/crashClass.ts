/** Words in a lower-case text that tell what went wrong in a bot; the first match counts. */
const TELLTALES: readonly [code: string, ...patterns: RegExp[]][] = [
  ['KEYCHAIN_LOCKED', /keychain|safestorage|encryption.*unavailable|decrypt/s],
  ['INVALID_API_KEY', /invalid.*api.*key|\b401\b|unauthorized|x-api-key|authentication_error/s],
  ['RATE_LIMITED', /\b429\b|rate.?limit|throttl/s],
  ['NETWORK_OFFLINE', /enotfound|enetunreach|getaddrinfo|fetch failed/],
  ['ONLINE_MODE_REJECTED', /online_mode_rejected|unverified_username|failed to verify username/],
  [
    'MODDED_HOST_REJECTED',
    /modded_host_rejected|neoforge|\b(fml|forge|quilt)\b/,
    /^(?=.*fabric).*(mod|require)/s,
    /^(?=.*\bmods?\b).*\b(requires?|install|installed)\b/s,
  ],
  [
    'LAN_NOT_OPEN',
    /econnrefused|econnreset|connection reset|socket closed|kicked|could not reach|no minecraft lan|\blan\b/,
  ],
  ['LAN_UNAVAILABLE', /eaddrnotavail|multicast/],
  ['BOT_START_TIMEOUT', /timeout|did not signal ready/],
];

/** Their milliseconds would pass for the status of an answer. */
const TIME_OF_DAY = /\d\d:\d\d:\d\d[.,]\d+/g;

/** The code of what went wrong, by the words that tell of it. */
export function classifyChildError(text: string): string {
  const said = text.toLowerCase().replace(TIME_OF_DAY, '');
  const known = TELLTALES.find(([, ...patterns]) => patterns.some((pattern) => pattern.test(said)));
  return known?.[0] ?? 'BOT_CRASH';
}

/** What Node says of deprecated calls, and where to learn more. */
const NOISE =
  /^(\(node:\d+\)|\(\d+\)) \[[^\]]+\] deprecationwarning:|^\(use .*to show where the warning was created\)$/i;

/** A bot logs trouble that it survives in such lines, and writes plain ones only as it breaks down. */
const LOGGED = /^\[\d\d:\d\d:\d\d\.\d{3}\] /;

/** Returns what a bot wrote as it ended, without what says nothing of the reason. */
export function meaningfulTail(output: string): string {
  const lines = output.split(/\r?\n/);
  return lines
    .slice(lines.findLastIndex((line) => LOGGED.test(line)) + 1)
    .filter((line) => line.trim() && !NOISE.test(line.trim()))
    .join('\n')
    .trim();
}
