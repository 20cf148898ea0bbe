import { app } from 'electron';
import type { LanHost } from '#shared/minecraft/lanHost';
import type { Props } from './eventProps';
import { redact } from './redact';

/** The phases of a bot's start, in order. */
const BOOT_PHASE_ORDER = [
  'process_start',
  'modules_loaded',
  'init_received',
  'pack_loader_ready',
  'runtime_loaded',
  'booted',
  'version_resolved',
  'create_bot',
  'bot_created',
  'login',
  'spawn',
];

const TEXT_MAX = 2048;

/** All times are in milliseconds since the epoch. */
export interface BootInfo {
  attemptStartMs: number;
  forkAtMs: number;
  marks: Readonly<Record<string, number>>;
}

export interface SummonFailure {
  phase: 'pre_gate' | 'fork' | 'boot_timeout' | 'ready_timeout' | 'connect' | 'mid_session';
  errorClass: string;
  errorMessage?: string;
  exitCode: number | null;
  stderrTail?: string;
  stdoutTail?: string;
  /** The class before it was replaced by a more precise one. */
  reclassifiedFrom?: string;
  durationMs: number;
  backend: string | null;
  botName?: string;
  playerNames?: readonly string[];
  game: string | null;
  boot?: BootInfo;
}

/** A world that is open to the network. */
export interface WorldFacts {
  versionName: string;
  protocol: number | null;
  host: LanHost;
}

interface SummonContext {
  world: WorldFacts | null;
  signedIn: boolean;
}

/** Returns how long a bot's start took, and the last phase that it reached. */
export function bootPhaseProps({ attemptStartMs, forkAtMs, marks }: BootInfo): Props {
  const since = (start: number, end: number) => Math.max(0, Math.round(end - start));
  const reached = Object.entries(marks).filter(
    ([phase, at]) => /^[a-z][a-z0-9_]{0,31}$/.test(phase) && Number.isFinite(at),
  );
  return {
    boot_fork_ms: since(attemptStartMs, forkAtMs),
    ...Object.fromEntries(reached.map(([phase, at]) => [`boot_${phase}_ms`, since(forkAtMs, at)])),
    boot_last_phase:
      BOOT_PHASE_ORDER.findLast((phase) => reached.some(([name]) => name === phase)) ?? null,
  };
}

/** Returns the event properties for a companion who couldn't join a game. */
export function buildSummonDiagnostic(
  failure: SummonFailure,
  { world, signedIn }: SummonContext,
): Props {
  const { errorClass, phase, botName, playerNames, boot, reclassifiedFrom } = failure;
  // These follow from the user's game setup, so the error texts add nothing.
  const isSetupProblem =
    errorClass === 'UNSUPPORTED_MC_VERSION' ||
    (errorClass === 'LAN_NOT_OPEN' && phase === 'pre_gate');
  const clean = (text?: string) => redact(text, { botName, playerNames });
  return {
    error_class: errorClass,
    summon_phase: phase,
    exit_code: failure.exitCode,
    duration_ms: failure.durationMs,
    backend: failure.backend,
    signed_in: signedIn,
    mc_version: world?.versionName ?? null,
    mc_protocol: world?.protocol ?? null,
    host_client: world?.host.client ?? null,
    forge_mod_count: world?.host.forgeModCount ?? null,
    packaged: app.isPackaged,
    game: failure.game,
    shell_version: process.versions.electron ?? null,
    runtime_version: process.versions.node,
    ...(reclassifiedFrom && { reclassified_from: reclassifiedFrom }),
    ...(boot && bootPhaseProps(boot)),
    ...(!isSetupProblem && {
      error_message: clean(failure.errorMessage).slice(0, TEXT_MAX),
      stderr_tail: clean(failure.stderrTail).slice(-TEXT_MAX),
      stdout_tail: clean(failure.stdoutTail).slice(-TEXT_MAX),
    }),
  };
}
