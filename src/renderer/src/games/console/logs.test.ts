/*
 * Checks how log lines are classified, and how the store numbers, trims and clears them as pushes
 * arrive through the fake bridge.
 */
import { expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { kindOfLine, useLogs } from './logs';

vi.mock('../../link/kez', () => import('../../link/testKez'));

// The last case has no kind because "error" must end at a word boundary or a colon.
test.each([
  ['[19:40:03.611] [chat->] two more and it is a roof', 'chat'],
  ['[19:40:03.402] [haiku!] place plank', 'answer'],
  ['error: read ECONNRESET', 'error'],
  ['[19:40:11.236] [warn] no answer for 5 s', 'warning'],
  ['errors are human', undefined],
])('the log line "%s" is of the kind: %s', (line, kind) => expect(kindOfLine(line)).toBe(kind));

test('keeps the newest log lines until the first companion joins a game', () => {
  const kez = testKez();
  const entries = Array.from({ length: 3000 }, (_, i) => ({
    timestamp: '',
    tag: null,
    message: `${i}`,
    level: 'info' as const,
  }));
  const numbers = () => {
    const { lines } = useLogs.getState();
    return [lines[0], lines.at(-1)].flatMap((line) => line?.n ?? []);
  };
  // The two pushes make 6000 lines, of which the newest 5000 stay, so the first number is 1001.
  // The dropped counts add up instead: 3 + 12 = 15.
  kez.push('onLog', { entries, dropped: 3 });
  kez.push('onLog', { entries, dropped: 12 });
  expect(useLogs.getState()).toMatchObject({ dropped: 15 });
  expect(numbers()).toEqual([1001, 6000]);
  const summoned = (characterId: string) =>
    kez.push('onStatus', { characterId, game: 'stardew', kind: 'connecting' });
  summoned('juk');
  expect(numbers()).toEqual([]);
  kez.push('onLog', { entries });
  // Juk is still connecting, which counts as playing, so a second companion doesn't clear the log.
  summoned('mira');
  expect(numbers()).toEqual([1, 3000]);
});
