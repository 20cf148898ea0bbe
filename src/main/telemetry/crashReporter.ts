import type { createSessionMarker, readPreviousSession } from '../run/sessionMarker';
import { isBadExit, uncleanExitProps } from '../run/sessionMarker';
import { logger } from '../service/log';
import { appendCrashLog, type CrashEntry, scrubCrashText } from './crashLog';
import type { Props } from './eventProps';
import { cleanErrorName, errorFingerprint, errorParts, topFrame } from './fingerprint';

const CRASH_EVENT_CAP = 20;
const ERROR_EVENT_CAP = 5;
const CRASH_LOG_REPEATS = 5;

interface Deps {
  crashDir: string;
  version: string;
  previous: ReturnType<typeof readPreviousSession>;
  marker: ReturnType<typeof createSessionMarker>;
  capture: (event: string, props: Props) => void;
  /** The part of the program that is in use. */
  surface: () => string | null;
}

interface ProcessEnd {
  reason: string;
  exitCode: number;
}

/**
 * Reports crashes and hangs. Details go into the local crash log, and analytics receive only the
 * kind and place, once. Begins with a report of how the previous run ended.
 */
export function createCrashReporter(deps: Deps) {
  const { crashDir, version, previous, marker, capture, surface } = deps;
  const startedAt = Date.now();
  const reported = new Set<string>();
  const logged = new Map<string, number>();
  const hangs = new Map<number, { page: string; since: number }>();
  let errorEvents = 0;

  function log(key: string, entry: Omit<CrashEntry, 'version' | 'at'>): void {
    const times = (logged.get(key) ?? 0) + 1;
    logged.set(key, times);
    if (times > CRASH_LOG_REPEATS) return;
    const last = times === CRASH_LOG_REPEATS && { further_repeats: 'not_logged' };
    const details = { ...entry.details, ...last };
    appendCrashLog(crashDir, { ...entry, details, version, at: Date.now() });
  }

  function trackOnce(
    event: 'app_crash' | 'app_error' | 'app_hang',
    key: string,
    props: Props,
  ): void {
    if (reported.has(key) || reported.size >= CRASH_EVENT_CAP) return;
    if (event === 'app_error' && ++errorEvents > ERROR_EVENT_CAP) return;
    reported.add(key);
    const uptime_ms = Math.max(0, Date.now() - startedAt);
    capture(event, { ...props, surface: surface() ?? 'none', uptime_ms });
  }

  function trackError(event: 'app_crash' | 'app_error', kind: string, thrown: unknown): void {
    const { name, message, stack } = errorParts(thrown);
    const error_name = cleanErrorName(name);
    const scrubbed = scrubCrashText(message);
    const fingerprint = errorFingerprint({ name: error_name, message: scrubbed, stack });
    logger.error(`${kind}: ${error_name}: ${scrubbed.split('\n', 1)[0]?.slice(0, 300)}`);
    const key = `${kind}:${fingerprint}`;
    log(key, {
      kind,
      process: 'main',
      details: { fingerprint },
      message: `${error_name}: ${message}`,
      stack,
    });
    const top_frame = topFrame(stack);
    trackOnce(event, key, { kind, process_type: 'main', error_name, fingerprint, top_frame });
  }

  function endHang(windowId: number, recovered: boolean): void {
    const hang = hangs.get(windowId);
    if (!hang) return;
    hangs.delete(windowId);
    const { page, since } = hang;
    const duration_ms = Date.now() - since;
    trackOnce('app_hang', `hang:${page}:${recovered}`, { page, duration_ms, recovered });
    if (hangs.size === 0) marker.update({ renderer_unresponsive: false });
  }

  marker.open();
  if (previous.marker && isBadExit(previous.prevExit)) {
    const props = uncleanExitProps(previous.marker);
    const { prev_version, prev_uptime_ms, prev_surface } = props;
    log('previous', {
      kind: previous.prevExit === 'unclean' ? 'unclean_exit' : previous.prevExit,
      process: 'main',
      details: {
        prev_version,
        prev_uptime_ms,
        prev_surface,
        prev_renderer_unresponsive: props.prev_renderer_unresponsive,
        prev_crash_kind: props.prev_crash_kind ?? undefined,
      },
    });
    capture('app_unclean_exit', props);
  }

  return {
    /** Returns how the previous run ended, for the `app_opened` event. */
    appOpenedProps: () => ({
      prev_exit: previous.prevExit,
      prev_version: previous.marker?.version ?? null,
    }),

    onUncaught(error: unknown): void {
      trackError('app_crash', 'main_uncaught', error);
      marker.update({ crash_kind: 'main_uncaught' });
    },

    onRejection: (reason: unknown) => trackError('app_error', 'main_unhandled_rejection', reason),

    onRendererGone({ page, ...gone }: ProcessEnd & { page: string }): void {
      const reason = cleanToken(gone.reason);
      if (reason === 'clean_exit') return;
      const exit_code = wholeNumber(gone.exitCode);
      const key = `renderer_gone:${page}:${reason}`;
      const details = { page, reason, exit_code };
      log(key, { kind: 'renderer_gone', process: 'renderer', details });
      trackOnce('app_crash', `${key}:${exit_code}`, {
        kind: 'renderer_gone',
        process_type: 'renderer',
        ...details,
      });
      marker.update({ crash_kind: 'renderer_gone' });
    },

    onChildGone(gone: ProcessEnd & { type: string; serviceName?: string; name?: string }): void {
      const reason = cleanToken(gone.reason);
      if (reason === 'clean_exit') return;
      const exit_code = wholeNumber(gone.exitCode);
      const service = serviceToken(gone.serviceName, gone.name);
      if (service === 'kez_bot') {
        // The game session stops bots this way, and reports them itself.
        if (reason === 'killed') return;
        const details = { reason, exit_code };
        log(`bot_gone:${reason}:${exit_code}`, { kind: 'bot_gone', process: 'utility', details });
        return;
      }
      const process_type = cleanToken(gone.type);
      logger.error(
        `child process gone: type=${process_type} service=${service} reason=${reason} exit_code=${exit_code}`,
      );
      const key = `child_gone:${process_type}:${service}:${reason}`;
      log(key, {
        kind: 'child_gone',
        process: process_type,
        details: { service: service ?? undefined, reason, exit_code },
      });
      trackOnce('app_crash', `${key}:${exit_code}`, {
        kind: 'child_gone',
        process_type,
        service,
        reason,
        exit_code,
      });
      marker.update({ crash_kind: 'child_gone' });
    },

    onUnresponsive(windowId: number, page: string): void {
      if (hangs.has(windowId)) return;
      hangs.set(windowId, { page, since: Date.now() });
      logger.warn(`window unresponsive: page=${page}`);
      log(`unresponsive:${page}`, {
        kind: 'renderer_unresponsive',
        process: 'renderer',
        details: { page },
      });
      marker.update({ renderer_unresponsive: true });
    },
    onResponsive: (windowId: number) => endHang(windowId, true),
    onWindowClosed: (windowId: number) => endHang(windowId, false),
  };
}

/** Returns a name as one word, or "unknown" if it could contain personal data. */
export function cleanToken(raw: string, max = 32): string {
  const token = raw
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_');
  return /^[a-z0-9_.]{1,64}$/.test(token) ? token.slice(0, max) : 'unknown';
}

function serviceToken(serviceName?: string, name?: string): string | null {
  const service = (serviceName || name || '').trim();
  if (!service) return null;
  if (service.startsWith('kez-bot')) return 'kez_bot';
  const hasNoId = !/\d{3}|[0-9a-f]{8}/i.test(service);
  return /^[\w .-]{1,64}$/.test(service) && hasNoId ? service : 'other';
}

/** Returns the file name of a window's page, without its folder. */
export function pageName(address: string): string {
  if (!URL.canParse(address)) return 'unknown';
  const { protocol, pathname } = new URL(address);
  const page =
    pathname
      .split('/')
      .at(-1)
      ?.replace(/\.html?$/i, '') ?? '';
  if (protocol === 'about:') return 'blank';
  if (!page) return 'index';
  return /^[\w-]{1,32}$/.test(page) ? page.toLowerCase() : 'other';
}

const wholeNumber = (value: number) => (Number.isFinite(value) ? Math.trunc(value) : null);
