import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { createSessionMarker, readPreviousSession } from '../run/sessionMarker';
import { createCrashReporter, pageName } from './crashReporter';

function watching() {
  const folder = mkdtempSync(join(tmpdir(), 'crashes-'));
  const marker = createSessionMarker(join(folder, 'session.json'), {
    sessionId: 's',
    version: '1.0.0',
    channel: 'stable',
    packaged: true,
  });
  const capture = vi.fn<(event: string, props: object) => void>();
  const reporter = createCrashReporter({
    crashDir: folder,
    version: '1.0.0',
    previous: readPreviousSession(join(folder, 'none')),
    marker,
    capture,
    surface: () => null,
  });
  return {
    reporter,
    marker,
    told: () => capture.mock.calls.splice(0),
    logged: () => readFileSync(join(folder, 'crash.log'), 'utf8').split('\n\n').slice(0, -1),
  };
}

test('the same fault is tracked once and logged five times, and the total is limited', () => {
  const { reporter, told, logged } = watching();
  const fault = new Error('no "x"');
  for (let i = 0; i < 7; i++) reporter.onUncaught(fault);
  expect(told()).toHaveLength(1);
  expect(logged()).toHaveLength(5);
  expect(logged()[4]).toContain('further_repeats=not_logged');
  for (const word of ['a', 'b', 'c', 'd', 'e', 'f']) reporter.onRejection(new Error(word));
  expect(told()).toHaveLength(5);
});

test('a hang is tracked when it ends, and marks the run until no window hangs', () => {
  const { reporter, marker, told } = watching();
  reporter.onUnresponsive(1, 'index');
  reporter.onUnresponsive(2, 'overlay');
  reporter.onResponsive(1);
  expect(told()).toEqual([
    ['app_hang', expect.objectContaining({ page: 'index', recovered: true })],
  ]);
  expect(marker.current().renderer_unresponsive).toBe(true);
  reporter.onWindowClosed(2);
  expect(told()[0]?.[1]).toMatchObject({ page: 'overlay', recovered: false });
  expect(marker.current().renderer_unresponsive).toBe(false);
});

test('a crashed helper is tracked under an anonymous name, and a crashed bot only logged', () => {
  const { reporter, told, logged } = watching();
  const gone = { type: 'Utility', reason: 'crashed', exitCode: 5 };
  reporter.onChildGone({ ...gone, reason: 'clean-exit' });
  reporter.onChildGone({ ...gone, reason: 'killed', serviceName: 'kez-bot-a' });
  reporter.onChildGone({ ...gone, serviceName: 'kez-bot-a' });
  reporter.onChildGone({ ...gone, name: 'helper 12345' });
  expect(told()).toEqual([['app_crash', expect.objectContaining({ service: 'other' })]]);
  expect(logged()).toHaveLength(2);
});

test.each([
  ['kez://app/index.html?x=Ann', 'index'],
  ['file:///C:/Users/Ann%20Lee/safeMode.html', 'safemode'],
  ['file:///home/ann/my diary.html', 'other'],
  ['about:blank', 'blank'],
  ['', 'unknown'],
])('the page at %j is called "%s"', (address, name) => {
  expect(pageName(address)).toBe(name);
});
