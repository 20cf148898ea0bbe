/** Patterns in a bot's output, in lower case, with their error codes. The first match counts. */
const ERROR_PATTERNS: readonly [code: string, ...patterns: RegExp[]][] = [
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

/** Milliseconds could look like an HTTP status such as 401. */
const TIME_OF_DAY = /\d\d:\d\d:\d\d[.,]\d+/g;

/** Returns the error code for a bot's output. */
export function classifyChildError(text: string): string {
  const output = text.toLowerCase().replace(TIME_OF_DAY, '');
  const match = ERROR_PATTERNS.find(([, ...patterns]) =>
    patterns.some((pattern) => pattern.test(output)),
  );
  return match?.[0] ?? 'BOT_CRASH';
}

/** Node's deprecation warnings. */
const NOISE =
  /^(\(node:\d+\)|\(\d+\)) \[[^\]]+\] deprecationwarning:|^\(use .*to show where the warning was created\)$/i;

/** A line that the bot logged itself. Lines after the last of these come from a crash. */
const LOGGED = /^\[\d\d:\d\d:\d\d\.\d{3}\] /;

/** Returns what a bot wrote as it crashed, without lines that don't explain it. */
export function meaningfulTail(output: string): string {
  const lines = output.split(/\r?\n/);
  return lines
    .slice(lines.findLastIndex((line) => LOGGED.test(line)) + 1)
    .filter((line) => line.trim() && !NOISE.test(line.trim()))
    .join('\n')
    .trim();
}
