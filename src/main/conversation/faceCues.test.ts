import { expect, test, vi } from 'vitest';
import { pushToAll } from '../windows/push';
import { FaceCues } from './faceCues';
import { Reply } from './replies';

vi.mock('../windows/push');

test('shows each face with the words that it goes with', async () => {
  const reply = new Reply('casual', async () => {});
  reply.faces = new FaceCues('mia');
  await reply.hear('[happy]\nhey you. [sad]\n[laugh] no way\nok\n[wow]');
  await reply.end(false);
  reply.faces.end();
  const cues = vi.mocked(pushToAll).mock.calls.map(([, cue]) => cue);
  expect(cues).toMatchObject([
    { at: 'start', expression: 'happy', text: 'hey you' },
    { at: 'end', expression: 'sad', text: 'hey you' },
    { at: 'start', expression: 'laugh', text: 'no way' },
    { at: 'end', expression: 'surprised', text: 'ok', messageId: reply.rows[2]?.id },
  ]);
});
