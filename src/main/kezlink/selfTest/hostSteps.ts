import { spawn } from 'node:child_process';
import { setTimeout as sleep } from 'node:timers/promises';
import { execa } from 'execa';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { getCharacter } from '../../companions/characters';
import { killPid } from '../../processes/killPid';
import { windowNamed } from '../../windows/named';
import { liveRoom } from '../session/live';
import { startKezlinkHost, stopKezlinkHost } from '../session/start';
import { kezlinkHostStatus } from '../session/status';
import { isDrawing, waitFor } from './reports';
import type { Run } from './run';

/** An id that no companion has, for computers without Juk. */
const SYNTHETIC_CHARACTER = '5e1f7e57-0000-4000-8000-000000000001';

const HANG_MS = 15_000;
/** The supervisor ends a silent host after three seconds, and needs a moment to notice. */
const HANG_FOUND_MS = 4500;

/** Moves a companion in. Returns when that began. Throws if she never appears. */
export async function checkAttach(run: Run): Promise<number> {
  const { reports } = run;
  await waitFor(() => windowNamed('main'), 60_000);
  await run.settle(4000);
  run.hideMain();
  await run.settle(1000);
  await run.shot('00-before');
  await stopKezlinkHost();
  await run.settle(1500);

  const t = performance.now();
  const juk = await getCharacter(DEFAULT_CHARACTER_UUIDS.juk).catch(() => null);
  run.log(`character ${juk ? 'juk' : 'synthetic'}`);
  const started = await startKezlinkHost(juk?.id ?? SYNTHETIC_CHARACTER);
  run.log(`start -> ${JSON.stringify(started)}`);
  const hasFailed = () => kezlinkHostStatus().state === 'failed';
  await waitFor(() => reports.since(t, 'attached') || hasFailed(), 60_000);
  const attached = reports.since(t, 'attached') ?? null;
  const frame = attached && (await reports.next(t, 'first-frame', 60_000));
  const fps = attached && (await reports.fpsSince(t, isDrawing, 15_000));
  const { state, failure = '' } = kezlinkHostStatus();
  const ok = frame !== null && fps !== null && state === 'running';
  run.time('attachMs', t, attached);
  run.check('attach', {
    ok,
    ms: run.time('firstFrameMs', t, frame),
    detail: attached ? JSON.stringify(attached.report) : 'no attached',
  });
  await run.settle(1500);
  await run.shot('01-attached');
  if (!ok) throw new Error(`never attached (${state} ${failure})`);
  return t;
}

/** Checks that the program itself reports the room as visible. */
export async function checkShown(run: Run, t: number): Promise<void> {
  const { reports } = run;
  const shown = await waitFor(() => reports.analyticsSince(t, 'kezlink_shown'), 10_000);
  const missing = reports.analyticsSince(t, 'kezlink_not_shown');
  const frame = reports.since(t, 'first-frame')?.report;
  const result = shown ? JSON.stringify(shown.props) : 'no kezlink_shown';
  const why = missing ? ` (not_shown ${JSON.stringify(missing.props)})` : '';
  run.check('shown', {
    ok: shown !== null && !missing && frame?.verified === true,
    ms: shown ? Math.round(shown.at - t) : -1,
    detail: `${result}${why}; first-frame ${JSON.stringify(frame ?? null)}`,
  });
}

/** Checks that another host replaces one that ends. */
export async function checkKill(run: Run): Promise<void> {
  const { reports } = run;
  await run.settle(1000);
  const before = reports.hostPid;
  const t = performance.now();
  if (before) await killPid(before);
  const attached = await reports.next(t, 'attached', 30_000);
  const frame = await reports.next(t, 'first-frame', 30_000);
  const fps = await reports.fpsSince(t, isDrawing, 15_000);
  run.time('killToAttachMs', t, attached);
  const isAnother = before !== null && reports.hostPid !== before;
  run.check('kill', {
    ok: isAnother && attached !== null && frame !== null && fps !== null,
    ms: run.time('killToFrameMs', t, frame),
  });
  await run.settle(1000);
  await run.shot('03-after-kill');
  await run.settle(2000);
}

/** Checks that another host replaces one that hangs. */
export async function checkHang(run: Run): Promise<void> {
  const t = performance.now();
  liveRoom()?.pipe.send({ type: 'test-hang', ms: HANG_MS });
  const hung = await run.reports.next(t, 'sup:hung', 10_000);
  const attached = await run.reports.next(t, 'attached', 40_000);
  run.time('hangToAttachMs', t, attached);
  const ms = run.time('hangDetectMs', t, hung);
  run.check('hang', { ok: hung !== null && attached !== null && ms < HANG_FOUND_MS, ms });
}

/** Checks that the room survives a restart of the Windows desktop. */
export async function checkShellRestart(run: Run): Promise<void> {
  const { reports } = run;
  await reports.fpsSince(performance.now(), isDrawing, 15_000);
  await sleep(2000);
  const before = reports.hostPid;
  const t = performance.now();
  const killed = await execa('taskkill', ['/F', '/IM', 'explorer.exe'], { reject: false });
  run.log(`explorer kill: ${killed.stdout || killed.stderr}`);
  await sleep(6000);
  const running = await execa('tasklist', ['/FI', 'IMAGENAME eq explorer.exe', '/NH'], {
    reject: false,
  });
  if (!/explorer\.exe/i.test(running.stdout)) {
    run.log('explorer did not come back by itself; starting it');
    spawn('explorer.exe', { detached: true, stdio: 'ignore' }).unref();
  }
  const attached = await reports.next(t, 'attached', 60_000);
  const fps = await reports.fpsSince(attached?.at ?? t, isDrawing, 20_000);
  const isCause = (cause: string) => (props: object) => 'cause' in props && props.cause === cause;
  const findReattached = (cause: string) =>
    reports.analyticsSince(t, 'kezlink_reattached', isCause(cause));
  const isReported = await waitFor(() => findReattached('explorer_restart'), 5000);

  const hostRestart = reports.events.find(
    ({ at, report }) => at >= t && /^sup:(exit|restart|spawn)$/.test(report.type),
  );
  const { reattach, reason = '' } = attached?.report ?? {};
  const faults = [
    !attached && 'never re-attached',
    attached && fps === null && 'no frames after',
    hostRestart && `host restarted (${hostRestart.report.type})`,
    (!before || reports.hostPid !== before) && `host pid ${before} -> ${reports.hostPid}`,
    attached && !(reattach && reason.startsWith('shell-lost:')) && 'not a shell-lost re-attach',
    !isReported && 'no kezlink_reattached explorer_restart',
    findReattached('host_restart') && 'counted as host_restart',
  ].filter(Boolean);
  run.check('explorer', {
    ok: faults.length === 0,
    ms: run.time('explorerToAttachMs', t, attached),
    detail: `${faults.join('; ') || 'same host re-attached'} ${JSON.stringify(attached?.report)}`,
  });
  await sleep(3000);
  await run.shot('04-after-explorer');
}

/** Checks that nothing is left after the companion has moved out. */
export async function checkStop(run: Run): Promise<void> {
  const pid = run.reports.hostPid;
  const t = performance.now();
  await stopKezlinkHost();
  const isGone = await waitFor(() => pid === null || !isRunning(pid), 8000);
  const ms = run.time('stopMs', t, { at: performance.now() });
  run.check('stop', { ok: isGone !== null && kezlinkHostStatus().state === 'off', ms });
  await run.settle(1500);
  await run.shot('05-stopped');
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}
