import { PassThrough } from 'node:stream';
import { expect, test } from 'vitest';
import { FromHostSchema, readMessages, sendMessage, type ToHost, ToHostSchema } from './pipe';

const line = { type: 'line', text: 'hi', kind: 'idle', emotion: null, face: null };

test.each([
  [{ type: 'set-fps', fps: 1000 }, { fps: 240 }],
  [{ type: 'set-fps', fps: 'many' }, { fps: 0 }],
  [{ type: 'busy', busy: 1 }, { busy: false }],
  [{ type: 'ping' }, { seq: 0 }],
  [{ type: 'level', level: 1.7 }, { level: 1 }],
  [
    { type: 'arrival', arrival: { mode: 'enter', trigger: 'restore', quiet: true } },
    { arrival: { mode: 'enter', trigger: 'restore' } },
  ],
  [{ type: 'arrival', arrival: { mode: 'enter', trigger: 'why' } }, undefined],
  [{ ...line, text: `${'x'.repeat(399)} and more` }, { text: 'x'.repeat(399) }],
  [{ ...line, text: '  ' }, undefined],
  [{ type: 'line', text: 'hi', kind: 'loud', emotion: 'bored', face: 'No' }, { ...line }],
  [
    { type: 'dock-state', deafened: true, offer: 'more' },
    { deafened: true, offer: 'none' },
  ],
  [{ type: 'unheard-of' }, undefined],
])('the host reads the message %j as %j', (sent, taken) => {
  const { data } = ToHostSchema.safeParse(sent);
  if (taken) expect(data).toMatchObject(taken);
  else expect(data).toBeUndefined();
});

test.each([
  [{ type: 'count', key: 'press_tap' }, { key: 'press_tap' }],
  [{ type: 'count', key: 'clicks' }, undefined],
  [
    { type: 'attach-failed', failure: 'bad luck' },
    { failure: 'attach_failed', detail: '' },
  ],
  [{ type: 'verify-failed', reasons: ['hidden', 'odd'] }, { reasons: ['hidden', 'other'] }],
  [
    { type: 'arrived', played: 1, kind: 'rig' },
    { played: false, kind: 'rig' },
  ],
])('the main process reads the message %j as %j', (sent, taken) => {
  const { data } = FromHostSchema.safeParse(sent);
  if (taken) expect(data).toMatchObject(taken);
  else expect(data).toBeUndefined();
});

test('messages arrive complete and in order, and invalid lines are skipped', () => {
  const pipe = new PassThrough();
  const heard: ToHost[] = [];
  readMessages(pipe, ToHostSchema, (message) => heard.push(message));
  sendMessage(pipe, { type: 'busy', busy: true });
  pipe.write('\nnot json\n{"type":"pi');
  pipe.write('ng","seq"');
  pipe.write(`:7}\n${'x'.repeat(5 * 1024 * 1024)}`);
  pipe.write('\n{"type":"quit"}\n');
  expect(heard).toEqual([{ type: 'busy', busy: true }, { type: 'ping', seq: 7 }, { type: 'quit' }]);
});
