import { beforeEach, expect, test, vi } from 'vitest';

vi.mock('../../link/kez', () => import('../../link/testKez'));

import { createAudioQueue } from './queue';
import type { AudioQueue } from './types';

/** An audio element whose sound lasts until the test ends it. */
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

test('lines play one after another, each as soon as its speech arrives', () => {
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

test('a line that is empty, failed, outdated or muted is skipped', () => {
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

test('shows a line as text if no voice can speak it, before the next line plays', () => {
  const onBegin = vi.fn();
  queue.enqueueStream('mira', 'in a word: no', 1, { onBegin, onDone: done('broken') }).fail();
  queue.enqueue(SOUND, 'mira', 'next');
  expect(onBegin).toHaveBeenCalledExactlyOnceWith(false);
  vi.advanceTimersByTime(1500);
  expect(players).toHaveLength(0);
  vi.advanceTimersByTime(100);
  expect(events.slice(1)).toEqual(['broken lost', 'mira: next', 'heard next']);
});

test('a line that is early holds the queue until its time has come', () => {
  let isEarly = false;
  const line = queue.enqueueStream('mira', 'nice boat', 1, { blob: true, isEarly: () => isEarly });
  // Once its speech has been made, the line may have to wait again.
  vi.advanceTimersByTime(500);
  isEarly = true;
  line.push(SOUND);
  line.end();
  vi.advanceTimersByTime(5000);
  expect([queue.speaking(), players.length]).toEqual([true, 0]);
  isEarly = false;
  vi.advanceTimersByTime(100);
  expect(players).toHaveLength(1);
});

test('no line begins while the queue is paused', () => {
  queue.wait(true);
  queue.enqueue(SOUND, 'mira', 'well');
  expect([queue.speaking(), players.length]).toEqual([true, 0]);
  queue.wait(false);
  expect(players).toHaveLength(1);
});

test('skipping drops the waiting lines, but not the current one', () => {
  queue.enqueue(SOUND, 'mira', 'playing');
  for (const id of ['mira', 'juk', 'mira']) queue.enqueueStream(id, 'waiting');
  expect([...queue.skip()]).toEqual(['mira', 'juk']);
  players[0]?.end();
  expect(events.slice(2)).toEqual(['silence']);
});

test('a companion finishes her answer before another one begins', () => {
  const enqueueLine = (id: string, text: string, more = false) => {
    const line = queue.enqueueStream(id, text, 1, { blob: true, more });
    line.push(SOUND);
    line.end();
  };
  enqueueLine('mira', 'I slept.', true);
  enqueueLine('juk', 'I went out.', true);
  enqueueLine('mira', 'Then I cooked.', true);
  for (const n of [0, 1]) players[n]?.end();
  // The model is still writing the companion's last sentence.
  enqueueLine('juk', 'I caught a fish.');
  expect(players).toHaveLength(2);
  enqueueLine('mira', 'It was soup.');
  for (const n of [2, 3, 4]) players[n]?.end();
  const heard = events.flatMap((event) => event.match(/(?<=^heard ).*/) ?? []);
  expect(heard).toEqual([
    'I slept.',
    'Then I cooked.',
    'It was soup.',
    'I went out.',
    'I caught a fish.',
  ]);
});

test('another companion waits only two seconds for the rest of an answer', () => {
  queue.enqueueStream('mira', 'Well,', 1, { more: true, stale: () => false }).end();
  queue.enqueue(SOUND, 'juk', 'I went out.');
  expect(players).toHaveLength(0);
  vi.advanceTimersByTime(2000);
  expect(players).toHaveLength(1);
});

test('interrupting fades out the current line, and drops the rest', async () => {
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

test('a ducked line pauses in silence, and continues afterwards', async () => {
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

test('after the queue has stopped, new lines are dropped', () => {
  queue.stop();
  queue.enqueueStream('mira', 'late', 1, { onDone: done('late') });
  expect(events).toEqual(['silence', 'late lost']);
});
