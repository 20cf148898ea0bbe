import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CodedError } from '#shared/codedError';
import type { FromHost } from '../pipe';
import { type HostProcess, HostSupervisor, type SupervisorEvent } from './supervisor';

interface FakeHost extends HostProcess {
  pid: number;
  end: () => void;
  stayAway: () => void;
}

let hosts: FakeHost[];
let events: SupervisorEvent[];
let supervisor: HostSupervisor;
const ask = vi.fn();

function fakeHost(): FakeHost {
  let stayAway = () => {};
  let end = () => {};
  const hello = new Promise((_resolve, reject) => {
    stayAway = () => reject(new CodedError('HELPER_LATE'));
  });
  const exited = new Promise<{ code: null; signal: string }>((resolve) => {
    end = () => resolve({ code: null, signal: 'SIGKILL' });
  });
  const pid = 100 + hosts.length;
  return { pid, markReady() {}, hello, exited, kill: end, stop: async () => end(), end, stayAway };
}

const heartbeat = (covered = false): FromHost => ({
  type: 'heartbeat',
  fps: 30,
  frames: 0,
  effectiveFps: 30,
  cpu: 1,
  ramMB: 100,
  covered,
  paused: false,
  attached: true,
});
const host = () => hosts.at(-1) as FakeHost;
const found = (type: SupervisorEvent['type']) => events.filter((event) => event.type === type);
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** Lets the host say hello. */
function greet(): void {
  expect(supervisor.acceptHello(host().pid)).toBe(true);
}

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockReturnValue();
  hosts = [];
  events = [];
  ask.mockReset();
  supervisor = new HostSupervisor({
    spawn: () => {
      hosts.push(fakeHost());
      return host();
    },
    ask,
    onEvent: (event) => events.push(event),
  });
  supervisor.start();
});
afterEach(() => void vi.useRealTimers());

test('an ended host is replaced after longer and longer waits, up to five times', async () => {
  for (const wait of [0, 500, 1000, 2000, 4000]) {
    host().end();
    await pass(wait);
  }
  expect(hosts).toHaveLength(6);
  host().end();
  await pass(60_000);
  expect(hosts).toHaveLength(6);
  expect(found('restart')).toMatchObject([0, 500, 1000, 2000, 4000].map((delay) => ({ delay })));
  expect(found('gave-up')).toMatchObject([{ restarts: 5 }]);
});

test('a host that had run for a while is replaced at once', async () => {
  host().end();
  await pass(0);
  greet();
  for (let second = 0; second < 21; second++) {
    await pass(1000);
    supervisor.note(heartbeat());
  }
  host().end();
  await pass(0);
  expect(found('restart')).toMatchObject([{ delay: 0 }, { delay: 0, streak: 1 }]);
});

test('a silent host is pinged, and replaced if it doesn’t answer', async () => {
  greet();
  await pass(2000);
  expect(ask).toHaveBeenCalledWith(1);
  supervisor.note({ type: 'pong', seq: 1 });
  await pass(2900);
  expect(hosts).toHaveLength(1);
  await pass(200);
  expect(found('hung')).toMatchObject([{ n: 1, gapMs: 3000 }]);
  expect(hosts).toHaveLength(2);
});

test('a host whose messages wait behind other work is not replaced', async () => {
  greet();
  await pass(1500);
  vi.advanceTimersToNextTimer();
  supervisor.note(heartbeat());
  await pass(0);
  expect(found('hung')).toEqual([]);
  expect(hosts).toHaveLength(1);
});

test('a host may be silent for longer while it is covered, and after a sleep', async () => {
  greet();
  supervisor.note(heartbeat(true));
  await pass(14_000);
  supervisor.note(heartbeat());
  supervisor.suspend();
  await pass(3_600_000);
  supervisor.resume();
  await pass(17_000);
  expect(hosts).toHaveLength(1);
  await pass(2000);
  expect(hosts).toHaveLength(2);
});

test('a new host gets its full time to start, whatever the last one did', async () => {
  greet();
  await pass(1000);
  host().end();
  await pass(0);
  // A message of the previous host that arrives only now.
  supervisor.note(heartbeat());
  await pass(19_000);
  expect(hosts).toHaveLength(2);

  greet();
  host().end();
  await pass(0);
  supervisor.resume();
  await pass(19_000);
  expect(hosts).toHaveLength(3);
});

test('a host that never sends its first message is reported as hung', async () => {
  await pass(20_000);
  host().stayAway();
  await pass(0);
  expect(found('hung')).toMatchObject([{ n: 1, gapMs: 20_000 }]);
});

test('a stopped supervisor returns its host, and starts no other', async () => {
  const last = host();
  expect(supervisor.stop()).toBe(last);
  expect(supervisor.stop()).toBeNull();
  last.end();
  await pass(60_000);
  expect(events.map(({ type }) => type)).toEqual(['spawn', 'exit']);
});
