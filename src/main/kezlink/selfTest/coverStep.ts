/*
 * Covers the room with a window and checks through the room's own reports that it rests, then
 * removes the window and checks that it draws again. Both halves wait first for an activity report
 * and then for a matching frame rate, and both must arrive for the check to pass. On macOS the
 * cover is a separate TextEdit process, with a window of this program as the fallback; other
 * systems use that window directly.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { BrowserWindow, type Rectangle, screen } from 'electron';
import { execa } from 'execa';
import { killPid } from '../../processes/killPid';
import { isDrawing, isResting } from './reports';
import type { Run } from './run';

/**
 * With `reject: false`, a command that fails or times out returns a result instead of throwing, so
 * the step can log it and go on.
 */
const COMMAND = { timeout: 8000, reject: false } as const;

/** Checks that the room stops drawing under a window, and continues without it. */
export async function checkCover(run: Run): Promise<void> {
  const { reports } = run;
  // Taken before the window opens, so that a report which arrives during the opening still counts.
  // The measured time thus includes the opening, with its wait of three seconds for TextEdit.
  const covered = performance.now();
  const uncover = await cover(run, screen.getPrimaryDisplay().workArea);
  const isCovered = await reports.next(covered, 'activity', 15_000, (it) => it.covered);
  // Without a report, the wait for the frame rate starts at `covered`, although the check fails in
  // any case.
  const resting = await reports.fpsSince(isCovered?.at ?? covered, isResting, 10_000);
  run.check('cover', {
    ok: isCovered !== null && resting !== null,
    ms: run.time('coverDetectMs', covered, isCovered),
    detail: isCovered?.report.reason ?? 'never covered',
  });
  await run.shot('02-covered');

  const uncovered = performance.now();
  await uncover();
  const isFree = await reports.next(uncovered, 'activity', 15_000, (it) => !it.covered);
  const fps = await reports.fpsSince(isFree?.at ?? uncovered, isDrawing, 10_000);
  run.check('uncover', {
    ok: isFree !== null && fps !== null,
    ms: run.time('uncoverMs', uncovered, isFree),
    detail: `fps ${fps}`,
  });
}

/** Covers the area with a window. Returns a function that removes it. */
async function cover(run: Run, area: Rectangle): Promise<() => unknown> {
  const editor = process.platform === 'darwin' ? await openTextEdit(run, area) : undefined;
  run.log(`cover with ${editor ? 'TextEdit' : 'a window of its own'}`);
  if (editor) return () => killPid(editor);
  // Outside macOS the window starts at 800 by 600, and only Windows maximizes it. Elsewhere it
  // covers just that part of the area.
  const window = new BrowserWindow({
    ...(process.platform === 'darwin'
      ? area
      : { x: area.x + 40, y: area.y + 40, width: 800, height: 600 }),
    show: false,
    title: 'KezLink cover',
    backgroundColor: '#2d6a4f',
  });
  const page = '<body style="background:#2d6a4f;color:#fff;font:40px sans-serif">cover';
  // The page must be encoded, because the `#` of its colour would otherwise start the address's
  // fragment and cut the page off.
  await window.loadURL(`data:text/html,${encodeURIComponent(page)}`);
  if (process.platform === 'win32') window.maximize();
  window.show();
  return () => window.destroy();
}

/**
 * Covers the area with a new TextEdit, without touching one that the user has open. Returns its
 * process id.
 */
async function openTextEdit(run: Run, { x, y, width, height }: Rectangle) {
  const text = join(run.folder, 'cover.txt');
  await writeFile(text, 'KezLink self-test: this window covers the room.\n'.repeat(40));
  // The new process is found by comparison: with 410 before, and 410 and 722 after, it is 722.
  // `-n` makes `open` start another instance even if one is running.
  const before = await textEdits();
  const opened = await execa('/usr/bin/open', ['-n', '-a', 'TextEdit', text], COMMAND);
  run.log(`open TextEdit: ${opened.stderr || 'ok'}`);
  await sleep(3000);
  const pid = (await textEdits()).find((it) => !before.includes(it));
  if (!pid) return undefined;
  // Choosing the process by its id keeps the script from moving a TextEdit window of the user.
  const script = `tell application "System Events" to tell (first process whose unix id is ${pid})
    set frontmost to true
    set position of window 1 to {${x}, ${y}}
    set size of window 1 to {${width}, ${height}}
  end tell`;
  // A failure here is only logged. The id is still returned, so that the caller can end the
  // process.
  const placed = await execa('/usr/bin/osascript', ['-e', script], COMMAND);
  run.log(`TextEdit frame: ${placed.stderr || 'ok'}`);
  return pid;
}

async function textEdits(): Promise<number[]> {
  const { stdout = '' } = await execa('/usr/bin/pgrep', ['-x', 'TextEdit'], COMMAND);
  // If no process matches, the output is empty and splits into one empty string. Without the
  // filter, `Number` would turn that into process id 0.
  return stdout.split('\n').filter(Boolean).map(Number);
}
