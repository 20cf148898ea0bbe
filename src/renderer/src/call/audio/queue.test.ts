import { beforeEach, expect, test, vi } from 'vitest';

vi.mock('../../link/kez', () => import('../../link/testKez'));

import { createAudioQueue } from './queue';
import type { AudioQueue } from './types';

/** A player whose sounds last until the test ends them. */
class Player extends EventTarget {
  muted = false;
  volume = 1;
  paused = true;
  constructor(readonly src: string) {
    super();
    players.push(this);
  }
  async play() {
    this.paused = false;
    this.dispatchEvent(new Event('playing'));
  }
  pause() {
    this.paused = true;
  }
  removeAttribute() {}
  load() {}
  end(event = 'ended') {
    this.dispatchEvent(new Event(event));
  }
}

const players: Player[] = [];
const events: string[] = [];
const SOUND = new Uint8Array([1, 2, 3]);
let queue: AudioQueue;

beforeEach(() => {
  vi.useFakeTimers();
  players.length = 0;
  events.length = 0;
  vi.stubGlobal('Audio', Player);
  queue = createAudioQueue(
    (speaking, id, text) => events.push(speaking ? `${id}: ${text}` : 'silence'),
    (_id, text) => events.push(`heard ${text}`),
    { attach: () => undefined },
  );
});

const done = (name: string) => (completed: boolean) =>
  events.push(`${name} ${completed ? 'done' : 'lost'}`);

test('lines play one after another, as soon as they are there', () => {
  const first = queue.enqueueStream('mira', 'one', 1, { onDone: done('one') });
  queue.enqueue(SOUND, 'mira', 'two');
  expect(players).toHaveLength(0);
  first.push(SOUND);
  first.end();
  players[0]?.end();
  players[1]?.end();
  expect(events).toEqual([
    'mira: one',
    'heard one',
    'one done',
    'mira: two',
    'heard two',
    'silence',
  ]);
});

test('a line without speech, or that fails, is passed over', () => {
  queue.enqueueStream('mira', 'empty', 1, { onDone: done('empty') }).end();
  queue.enqueueStream('mira', 'broken', 1, { onDone: done('broken') }).fail();
  queue.enqueueStream('mira', 'old', 1, { onDone: done('old'), stale: () => true });
  const muted = queue.enqueueStream('mira', 'muted', 1, { onDone: done('muted') });
  muted.push(SOUND);
  muted.end();
  queue.setOutputMuted(true);
  players[0]?.end();
  expect(events.filter((event) => / (done|lost)$/.test(event))).toEqual([
    'empty lost',
    'broken lost',
    'old lost',
    'muted lost',
  ]);
  expect(queue.speaking()).toBe(false);
});

test('a line that nobody can hear stands to be read, before the next one', () => {
  const onBegin = vi.fn();
  queue.enqueueStream('mira', 'in a word: no', 1, { onBegin, onDone: done('broken') }).fail();
  queue.enqueue(SOUND, 'mira', 'next');
  expect(onBegin).toHaveBeenCalledExactlyOnceWith(false);
  vi.advanceTimersByTime(1500);
  expect(players).toHaveLength(0);
  vi.advanceTimersByTime(100);
  expect(events.slice(1)).toEqual(['broken lost', 'mira: next', 'heard next']);
});

test('no line begins while the queue waits', () => {
  queue.wait(true);
  queue.enqueue(SOUND, 'mira', 'well');
  expect([queue.speaking(), players.length]).toEqual([true, 0]);
  queue.wait(false);
  expect(players).toHaveLength(1);
});

test('a new turn takes the place of what the old one has waiting', () => {
  for (const [turn, text] of [
    [1, 'playing'],
    [1, 'waiting'],
    [2, 'newer'],
  ] as const) {
    queue.enqueueStream('mira', text, 1, { turn, onDone: done(text) });
  }
  expect(events).toEqual(['mira: playing', 'waiting lost']);
});

test('interrupting fades her out, and drops the rest', async () => {
  queue.enqueue(SOUND, 'mira', 'one');
  queue.enqueueStream('mira', 'two', 1, { onDone: done('two') });
  queue.clear();
  expect(events.slice(2)).toEqual(['silence', 'two lost']);
  expect(players[0]?.paused).toBe(false);
  await vi.advanceTimersByTimeAsync(160);
  expect(players[0]).toMatchObject({ paused: true, volume: 0 });
  queue.enqueue(SOUND, 'mira', 'three');
  expect(players[1]).toMatchObject({ paused: false, volume: 1 });
});

test('a ducked line waits in silence, and goes on', async () => {
  queue.enqueue(SOUND, 'mira', 'one');
  queue.duck(true);
  await vi.advanceTimersByTimeAsync(80);
  expect(players[0]).toMatchObject({ paused: true, volume: 0 });
  players[0]?.end();
  queue.enqueue(SOUND, 'mira', 'two');
  expect(players[1]).toMatchObject({ paused: true });
  queue.duck(false);
  await vi.advanceTimersByTimeAsync(80);
  expect(players[1]).toMatchObject({ paused: false, volume: 1 });
});

test('after its end nothing plays any more', () => {
  queue.stop();
  queue.enqueueStream('mira', 'late', 1, { onDone: done('late') });
  expect(events).toEqual(['silence', 'late lost']);
});
