// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { clearPlay, setPlay } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { readChangelog, topLine, withoutTitle } from './changelog';
import UpdateHost from './UpdateHost';
import { UpdateRailButton } from './UpdateRailButton';
import { useUpdateStore } from './updateStore';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({ getWhatsNew: async () => null });

beforeEach(() => {
  vi.useFakeTimers();
  useUpdateStore.setState({ rail: null, popup: null, toast: null, failure: null });
  useUiStore.setState({ view: { kind: 'home' } });
  return () => vi.useRealTimers();
});
afterEach(cleanup);

const later = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const push = (...args: Parameters<typeof kez.push>) =>
  act(async () => Reflect.apply(kez.push, kez, args));
const ready = (version = '1.5.0') => push('onUpdateDownloaded', { version, forced: false });
const button = (name: RegExp) => screen.queryByRole<HTMLButtonElement>('button', { name });
const click = (name: RegExp) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));
const dialog = () => screen.queryByRole('dialog')?.textContent ?? null;

test('release notes are read line by line, and their HTML stays text', () => {
  expect(readChangelog('## New\r\n- <b>one</b>\n* two\n\n# Plain\n### Deep')).toEqual([
    { kind: 'heading', text: 'New' },
    { kind: 'list', items: ['<b>one</b>', 'two'] },
    { kind: 'paragraph', text: 'Plain' },
    { kind: 'paragraph', text: '### Deep' },
  ]);
  const title = ['What’s new in 1.4.3'];
  expect(withoutTitle("\n# What's new in v1.4.3:\n\n- one", title)).toBe('- one');
  expect(withoutTitle('# Something else\n- one', title)).toBe('# Something else\n- one');
});

test.each([
  ['# News\nIntro\n- **Faster** `start`', 'Faster start'],
  ['# News\nNothing much', 'Nothing much'],
  ['# News\n## More', ''],
  [`- Juk plays chess with you now. ${'And more. '.repeat(8)}`, 'Juk plays chess with you now.'],
])('finds the headline of %j', (changelog, line) => {
  expect(topLine(changelog)).toBe(line);
});

test('the rail shows the progress of a download, and then the button to update', async () => {
  render(<UpdateRailButton />);
  for (const [percent, shown] of [
    [104.6, '100'],
    [-3, '0'],
  ] as const) {
    await push('onUpdateProgress', { percent });
    expect(screen.getByRole('progressbar').getAttribute('aria-valuenow')).toBe(shown);
  }
  await ready();
  await push('onUpdateProgress', { percent: 5 });
  await push('onUpdateError', 'gone');
  kez.installUpdate.mockResolvedValue();
  await click(/Update Kez/);
  expect(button(/Restarting/)?.disabled).toBe(true);
  await later(20_000);
  kez.installUpdate.mockRejectedValueOnce(new Error('no'));
  await click(/Update Kez/);
  expect(button(/Update Kez/)).not.toBeNull();
  // The user has turned off trial versions.
  await push('onUpdateNotAvailable');
  expect(screen.queryByRole('button')).toBeNull();
});

test('users learn that the restart into an update has failed', async () => {
  render(
    <>
      <UpdateRailButton />
      <UpdateHost />
    </>,
  );
  await ready();
  kez.installUpdate.mockResolvedValue();
  await click(/Update Kez/);
  expect(screen.queryByText(/open it again/)).toBeNull();
  await later(20_000);
  expect(screen.queryByText(/open it again/)).not.toBeNull();
});

test('a download that breaks off is reported once', async () => {
  render(<UpdateHost />);
  await push('onUpdateError', 'a check that nobody asked for');
  expect(screen.queryByRole('status')).toBeNull();
  await push('onUpdateProgress', { percent: 40 });
  await push('onUpdateError', 'ECONNRESET');
  expect(screen.getByRole('status').textContent).toContain('try again automatically');
  await later(10_000);
  expect(screen.queryByRole('status')).toBeNull();
});

test('users read that Kez has to be moved before it can update, also if they did not ask', async () => {
  render(<UpdateHost />);
  await push('onUpdateError', 'UPDATE_ON_READ_ONLY_DISK');
  expect(screen.getByRole('status').textContent).toContain('Applications folder');
});

test('asks before a restart that would end a game', async () => {
  render(<UpdateRailButton />);
  const play = { characterId: 'mira', game: 'chess', end() {} };
  setPlay({ ...play, stage: 'on' });
  await ready();
  kez.installUpdate.mockClear();
  await click(/Update Kez/);
  expect(dialog()).toContain('what your companions are doing');
  await click(/Not now/);
  expect(dialog()).toBeNull();
  await click(/Update Kez/);
  await click(/Restart and update/);
  expect(kez.installUpdate).toHaveBeenCalledOnce();
  clearPlay(play);
});

test('an optional update waits until the user has finished a game and a line, a forced one doesn’t', async () => {
  render(
    <>
      <UpdateHost />
      <textarea defaultValue="Hey" />
    </>,
  );
  const play = { characterId: 'mira', game: 'chess', end() {} };
  setPlay({ ...play, stage: 'on' });
  const offer = { level: 'optional', latestVersion: '1.5.0', currentVersion: '1.4.2' } as const;
  await push('onUpdateAvailable', offer);
  await later(10_000);
  expect(dialog()).toBeNull();
  screen.getByRole('textbox').focus();
  act(() => clearPlay(play));
  await later(10_000);
  expect(dialog()).toBeNull();
  screen.getByRole('textbox').blur();
  await later(3000);
  expect(dialog()).toContain('Kez 1.5.0 is ready. You’re on 1.4.2.');

  await push('onUpdateDownloaded', { version: '1.5.0', forced: true });
  fireEvent.keyDown(window, { key: 'Escape' });
  expect(dialog()).toContain('Kez will restart in a moment');
  // The restart didn't happen.
  await ready();
  expect(dialog()).toBeNull();
});

test('after an update, the news show in a dialog, or briefly if the user started the update', async () => {
  kez.getWhatsNew.mockResolvedValueOnce({ version: '1.4.3', changelog: '- One' });
  render(<UpdateHost />);
  await later(100);
  expect(dialog()).toBe('What’s new in 1.4.3OneGot it');
  await click(/Got it/);
  await push('onWhatsNew', { version: '1.5.0', changelog: '- Two', brief: true });
  expect(screen.getByRole('status').textContent).toBe('Updated to Kez 1.5.0Two');
  await later(10_000);
  expect(screen.queryByRole('status')).toBeNull();
});
