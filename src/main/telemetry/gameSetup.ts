/*
 * Turns what happens while a game is being set up into events of one kind, all sent through
 * trackSetupStep. Scans are compared with the last result kept in this module, so repeats stay
 * silent until the program restarts. observeWizardProgress keeps its own state for each
 * installation and derives the start and end of steps from the stages it sees. The reason why no
 * world was found is only stored here, for others to read.
 */
import {
  classifyFailReason,
  GAME_SETUP_EVENT,
  type SetupStepInput,
  setupStepProps,
} from '#shared/telemetry/setupSteps';
import { capture } from './analytics';

export const trackSetupStep = (input: SetupStepInput): void =>
  capture(GAME_SETUP_EVENT, setupStepProps(input));

type WhyNoWorld = Pick<SetupStepInput, 'discovery' | 'winState0'>;

let noWorldReason: WhyNoWorld = {};

/** Stores why no open Minecraft world was found. Without an argument, there is one. */
export function noteWhyNoWorld(why: WhyNoWorld = {}): void {
  noWorldReason = why;
}

export const whyNoWorld = (): WhyNoWorld => noWorldReason;

/**
 * The last signature of each kind of scan.
 */
const lastScans = new Map<string, string>();

/** Pages scan repeatedly, so track a scan only if its result has changed. */
function trackScan(scan: string, signature: readonly unknown[], input: SetupStepInput): void {
  // Nested lists are joined with commas, so a scan may read "java|prism,vanilla|true|false".
  const result = signature.join('|');
  if (lastScans.get(scan) === result) return;
  lastScans.set(scan, result);
  trackSetupStep(input);
}

interface OtherInstalls {
  otherLaunchers: readonly string[];
  bedrock: boolean;
  launcherInstalled: boolean;
}

export function trackMcScan(
  installs: readonly { kind: string }[],
  { otherLaunchers, bedrock, launcherInstalled }: OtherInstalls,
): void {
  // The first that applies wins: with both another launcher and Bedrock present, the result is
  // other_launcher.
  const found =
    (installs.length > 0 && 'java') ||
    (otherLaunchers.length > 0 && 'other_launcher') ||
    (bedrock && 'bedrock_only') ||
    (launcherInstalled && 'launcher_only') ||
    'none';
  const launchers = [...installs.map(({ kind }) => kind), ...otherLaunchers];
  // Sorted and without duplicates, so that the same launchers found in another order don't count
  // as a change. The event itself gets the list as found.
  const kinds = [...new Set(launchers)].sort();
  trackScan('install_scan', [found, kinds, bedrock, launcherInstalled], {
    step: 'install_scan',
    outcome: found === 'java' ? 'ok' : 'fail',
    errorCode: found === 'java' ? undefined : `MC_SCAN_${found.toUpperCase()}`,
    store: launchers[0] ?? 'none',
    found,
    launchers,
    bedrock,
  });
}

export function trackStardewScan(game: {
  path: string | null;
  store: string | null;
  /** Whether the user chose the folder. */
  chosen: boolean;
  versionOk?: boolean;
}): void {
  const found = game.path !== null;
  // A folder the user chose is reported as manual, even if its store is known.
  const store = found ? (game.chosen ? 'manual' : (game.store ?? 'unknown')) : 'unknown';
  trackScan('stardew_scan', [found, store, game.versionOk ?? 'na'], {
    game: 'stardew',
    step: 'find_game',
    outcome: found ? 'ok' : 'fail',
    errorCode: found ? undefined : 'GAME_NOT_INSTALLED',
    store,
    versionOk: found ? game.versionOk : undefined,
  });
}

/**
 * Never reset, so the farm is tracked once while the program runs.
 */
let farmSeen = false;

export function trackStardewFarmSeen(store: string): void {
  if (farmSeen) return;
  farmSeen = true;
  trackSetupStep({ game: 'stardew', step: 'farm_seen', outcome: 'ok', store });
}

type Launch = { ok: true; launcher: string } | { ok: false; reason: string };

/**
 * The code is a prefix to which the reason is added in capitals: "MC_START_" and a reason
 * "timeout" would give MC_START_TIMEOUT.
 */
const trackLaunch = (step: string, code: string) => (launch: Launch) =>
  trackSetupStep(
    launch.ok
      ? { step, outcome: 'ok', store: launch.launcher }
      : { step, outcome: 'fail', store: 'none', errorCode: code + launch.reason.toUpperCase() },
  );

export const trackStartMinecraft = trackLaunch('start_minecraft', 'MC_START_');
export const trackOpenLauncher = trackLaunch('open_launcher', 'MC_OPEN_');

/**
 * Consecutive stages with the same step count as one step. A stage that isn't listed here starts
 * no step.
 */
const STEP_OF_STAGE: Readonly<Record<string, string>> = {
  'fabric-downloading': 'fabric',
  'fabric-installing': 'fabric',
  'mods-linking': 'mods_link',
  'mod-downloading': 'skin_mod',
  'mod-placing': 'skin_mod',
  'config-writing': 'config',
};

interface WizardProgress {
  installId: string;
  stage: string;
  error?: string;
  message?: string;
}

/** Wraps a listener to the Minecraft wizard's progress, and tracks each step. */
export function observeWizardProgress<P extends WizardProgress>(
  pass: (progress: P) => void,
  kindOf: (installId: string) => string | undefined,
): (progress: P) => void {
  // Holds the unfinished runs by installId. The step is missing until the first stage that belongs
  // to one.
  const runs = new Map<string, { startedAt: number; step?: string }>();

  return (progress) => {
    const { installId, stage, error, message } = progress;
    const trackStep = (step: string, outcome: string, more: Partial<SetupStepInput> = {}) =>
      trackSetupStep({ step, outcome, store: kindOf(installId) ?? 'unknown', ...more });
    const begin = () => {
      const run = { startedAt: Date.now() };
      runs.set(installId, run);
      trackStep('wizard', 'start');
      return run;
    };

    const run = runs.get(installId);
    const next = STEP_OF_STAGE[stage];
    if (stage === 'queued') {
      // A second "queued" for a running installation neither restarts its clock nor tracks another
      // start.
      if (!run) begin();
    } else if (stage === 'done' || stage === 'failed' || stage === 'cancelled') {
      const outcome = stage === 'done' ? 'ok' : 'fail';
      const why = {
        done: {},
        failed: { errorCode: error, reason: classifyFailReason(message) },
        cancelled: { errorCode: 'CANCELLED', reason: 'cancelled' },
      }[stage];
      // A run that ends before its first step has only the wizard's own end to report.
      if (run?.step) trackStep(run.step, outcome, why);
      // Without a known run the end is still tracked, but with no waiting time.
      trackStep('wizard', outcome, { ...why, waitMs: run && Date.now() - run.startedAt });
      runs.delete(installId);
    } else if (next && next !== run?.step) {
      // If "queued" was never seen, the run begins here, so that the wizard's start still comes
      // before its first step.
      const current: { startedAt: number; step?: string } = run ?? begin();
      // No stage reports that a step succeeded; reaching the next step is the sign of it.
      if (current.step) trackStep(current.step, 'ok');
      trackStep(next, 'start');
      current.step = next;
    }
    pass(progress);
  };
}
