/*
 * Follows the session marker through a run and reads it back after each step, as the next start
 * would after an interruption there. It also covers markers with missing or wrong fields, and
 * failed starts that compete with an existing marker. Times are passed in, so uptimes and waits
 * are exact.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import {
  createSessionMarker,
  readPreviousSession,
  recordFailedStart,
  SESSION_MARKER_FILE,
  uncleanExitProps,
} from './sessionMarker';

freshUserData();

/**
 * The folder doesn't exist yet, so the first write has to create it.
 */
const file = () => join(userDataRoot(), 'new folder', SESSION_MARKER_FILE);
const run = { sessionId: 's1', version: '1.2.3', channel: 'stable', packaged: true } as const;

test('the next start knows how a run ended, whenever it was interrupted', () => {
  const previous = () => readPreviousSession(file());
  expect(previous()).toEqual({ prevExit: 'none', marker: null });

  const marker = createSessionMarker(file(), { ...run, now: 1000 });
  // Creating a marker writes nothing; the file appears with `open`.
  expect(previous().prevExit).toBe('none');
  marker.open();
  marker.update({ surface: 'chat' }, 61_000);
  // The earlier time doesn't move the last beat back: it stays at 61000, and 61000 - 1000 gives
  // the uptime of 60000.
  marker.update({ crash_kind: 'child_gone' }, 50_000);
  const killed = previous();
  expect(killed.prevExit).toBe('unclean');
  expect(killed.marker && uncleanExitProps(killed.marker)).toEqual({
    prev_exit: 'unclean',
    prev_session_id: 's1',
    prev_version: '1.2.3',
    prev_channel: 'stable',
    prev_packaged: true,
    prev_uptime_ms: 60_000,
    prev_surface: 'chat',
    prev_renderer_unresponsive: false,
    prev_crash_kind: 'child_gone',
    prev_started_at: '1970-01-01T00:00:01.000Z',
  });

  marker.closing(70_000);
  // A second `closing` is ignored, so the wait counts from 70000. The update then moves the beat
  // to 80000, which makes 10000.
  marker.closing(75_000);
  marker.update({}, 80_000);
  const hung = previous();
  expect(hung.prevExit).toBe('quit_hang');
  expect(hung.marker && uncleanExitProps(hung.marker)).toMatchObject({ prev_quit_wait_ms: 10_000 });

  marker.close('closed', 81_000);
  // The first `close` is final: this call and the two after it must leave the file unchanged.
  marker.close('start_failed', 82_000);
  marker.closing(83_000);
  marker.update({ surface: 'home' }, 84_000);
  expect(previous().prevExit).toBe('clean');
  expect(readFileSync(file(), 'utf8')).toBe(
    '{"v":1,"state":"closed","session_id":"s1","version":"1.2.3","channel":"stable","packaged":true,' +
      '"started_at":1000,"last_beat_at":81000,"surface":"chat","crash_kind":"child_gone",' +
      '"closing_at":70000,"ended_at":81000}',
  );
});

test('a marker of an older version is read, and anything else ignored', () => {
  const old = {
    v: 1,
    state: 'open',
    session_id: 's',
    version: '1',
    started_at: 1e300,
    last_beat_at: 0,
  };
  const path = join(userDataRoot(), SESSION_MARKER_FILE);
  const read = (value: object) => {
    writeFileSync(path, JSON.stringify(value));
    return readPreviousSession(path).marker;
  };
  const marker = read(old);
  expect(marker && uncleanExitProps(marker)).toMatchObject({
    prev_channel: null,
    prev_surface: 'none',
    prev_uptime_ms: 0,
    prev_started_at: null,
  });
  for (const wrong of [{ v: 2 }, { state: 'toString' }, { session_id: undefined }]) {
    expect(read({ ...old, ...wrong })).toBeNull();
  }
});

test('a failed start never replaces a bad exit that isn’t reported yet', () => {
  const failed = (startedAt: number) =>
    recordFailedStart(file(), { ...run, startedAt, now: startedAt + 5 });
  expect(failed(1000)).toBe(true);
  expect(readPreviousSession(file())).toMatchObject({
    prevExit: 'start_failed',
    marker: { started_at: 1000, last_beat_at: 1000, ended_at: 1005 },
  });
  // The failure at 1000 still waits to be reported, so a later one doesn't overwrite it.
  expect(failed(2000)).toBe(false);

  const marker = createSessionMarker(file(), { ...run, now: 3000 });
  marker.open();
  // An open marker reads as an unclean exit, which is kept too.
  expect(failed(4000)).toBe(false);
  marker.close('closed', 3500);
  // After a clean exit, only a start later than the marker's 3000 may replace it: an equal time is
  // refused, 4000 is accepted.
  expect(failed(3000)).toBe(false);
  expect(failed(4000)).toBe(true);
});
