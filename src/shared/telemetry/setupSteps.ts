export const GAME_SETUP_EVENT = 'game_setup_step';

export const MC_SETUP_STEPS = [
  'install_scan',
  'wizard',
  'fabric',
  'mods_link',
  'skin_mod',
  'config',
  'start_minecraft',
  'open_launcher',
  'lan_wait',
] as const;

export const STARDEW_SETUP_STEPS = [
  'find_game',
  'choose_folder',
  'game_version',
  'smapi_download',
  'smapi_run',
  'mod_copy',
  'launch',
  'mod_silent',
  'farm_seen',
] as const;

const SETUP_STORES = [
  'steam',
  'gog',
  'xbox',
  'manual',
  'unknown',
  'vanilla',
  'curseforge',
  'lunar',
  'prism',
  'multimc',
  'modrinth',
  'atlauncher',
  'mac',
  'windows',
  'windows-store',
  'none',
];

const FAIL_REASONS = [
  'network',
  'permission',
  'locked',
  'antivirus',
  'game_running',
  'timeout',
  'disk_full',
  'not_found',
  'java',
  'cancelled',
  'other',
] as const;
export type FailReason = (typeof FAIL_REASONS)[number];

const FOUND = ['java', 'other_launcher', 'bedrock_only', 'launcher_only', 'none'];
const ENDED = ['world_open', 'closed', 'skin_setup', 'left'];
const DISCOVERIES = [
  'enum_failed',
  'no_java',
  'pending',
  'stateless_failed',
  'no_java_listener',
  'unverified',
];

/** A step of setting up a game, as reported by the program. */
export interface SetupStepInput {
  game?: string;
  step: string;
  outcome?: string;
  errorCode?: string | null;
  store?: string | null;
  reason?: string | null;
  found?: string | null;
  launchers?: readonly string[] | null;
  bedrock?: boolean | null;
  ended?: string | null;
  waitMs?: number | null;
  versionOk?: boolean | null;
  discovery?: string | null;
  winState0?: boolean | null;
}

/**
 * Returns a step's properties for analytics. Every value is from a list, so no path, name or free
 * text is sent.
 */
export function setupStepProps(input: SetupStepInput) {
  const { errorCode, store, launchers, bedrock, waitMs, versionOk, winState0 } = input;
  const steps: readonly string[] = [...MC_SETUP_STEPS, ...STARDEW_SETUP_STEPS];
  const among = <T extends string>(values: readonly T[], value: unknown) =>
    values.find((known) => known === value);
  const outcome = among(['ok', 'fail'], input.outcome) ?? 'start';
  return present({
    game: input.game === 'stardew' ? 'stardew' : 'minecraft',
    step: among(steps, input.step) ?? 'unknown',
    outcome,
    error_code: errorCode || outcome === 'fail' ? setupErrorCode(errorCode) : undefined,
    store: store ? (among(SETUP_STORES, store) ?? 'unknown') : undefined,
    reason: among(FAIL_REASONS, input.reason),
    found: among(FOUND, input.found),
    launchers: launchers ? knownLaunchers(launchers) : undefined,
    bedrock: bedrock == null ? undefined : bedrock === true,
    ended: among(ENDED, input.ended),
    wait_ms:
      typeof waitMs === 'number' && Number.isFinite(waitMs) && waitMs >= 0
        ? Math.round(waitMs)
        : undefined,
    version_ok: versionOk == null ? undefined : versionOk === true,
    discovery: among(DISCOVERIES, input.discovery),
    win_state0: winState0 == null ? undefined : winState0 === true,
  });
}

const present = (props: Record<string, string | number | boolean | undefined>) =>
  Object.fromEntries(
    Object.entries(props).filter(
      (prop): prop is [string, string | number | boolean] => prop[1] !== undefined,
    ),
  );

const knownLaunchers = (kinds: readonly string[]): string =>
  [...new Set(kinds)]
    .filter((kind) => SETUP_STORES.includes(kind))
    .sort()
    .join(',') || 'none';

/** Returns the error code at the start of a failure. */
export function setupErrorCode(code: string | null | undefined): string {
  const [, found = ''] = /^([A-Z][A-Z0-9_]*)(?::|$)/.exec(code?.trim() ?? '') ?? [];
  return found.length >= 2 && found.length <= 64 ? found : 'UNKNOWN';
}

const REASONS: readonly (readonly [FailReason, RegExp])[] = [
  ['cancelled', /\bcancell?ed\b|aborterror/],
  ['antivirus', /antivirus|quarantin|virus|defender/],
  ['game_running', /game is (?:still )?running|close stardew|still running/],
  ['locked', /ebusy|being used by another process|resource busy|locked/],
  [
    'permission',
    /eperm|eacces|permission|\baccess\b.*\bdenied\b|unauthorizedaccess|operation not permitted|read-only/,
  ],
  ['disk_full', /enospc|no space|disk full|not enough space/],
  ['timeout', /timeout|time out|timedout|timed out|stalled/],
  [
    'network',
    /out_of_reach|enotfound|econnrefused|econnreset|enetunreach|eai_again|getaddrinfo|fetch failed|could not reach|could not download|socket|network|\b[45]\d\d\b/,
  ],
  ['java', /\bjava\b|jre|javaw/],
  ['not_found', /enoent|not found|no such file|missing/],
];

export function classifyFailReason(message: unknown): FailReason {
  const text = String(message ?? '').toLowerCase();
  return REASONS.find(([, words]) => words.test(text))?.[0] ?? 'other';
}

/**
 * Returns the properties for a step that a page reports. `whyNoWorld` is added if the user's world
 * wasn't found.
 */
export function setupPropsFromPage(
  props: Readonly<Record<string, unknown>>,
  whyNoWorld: Pick<SetupStepInput, 'discovery' | 'winState0'> = {},
) {
  const text = (value: unknown) => (typeof value === 'string' ? value : undefined);
  const flag = (value: unknown) => (typeof value === 'boolean' ? value : undefined);
  return setupStepProps({
    game: text(props.game),
    step: text(props.step) ?? 'unknown',
    outcome: text(props.outcome),
    errorCode: text(props.error_code),
    store: text(props.store),
    reason: text(props.reason),
    found: text(props.found),
    launchers: text(props.launchers)?.split(','),
    bedrock: flag(props.bedrock),
    ended: text(props.ended),
    waitMs: typeof props.wait_ms === 'number' ? props.wait_ms : undefined,
    versionOk: flag(props.version_ok),
    ...(props.step === 'lan_wait' && props.outcome === 'fail' && whyNoWorld),
  });
}
