import { app } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { scriptedCloud } from '../llm/scriptedCloud';
import { updateState } from './state';
import { findWhatsNew } from './whatsNew';

const scripted = scriptedCloud();

const captured = vi.hoisted(() => vi.fn());
vi.mock('../telemetry/analytics', () => ({ capture: captured }));

beforeEach(() => {
  captured.mockClear();
  vi.spyOn(app, 'getVersion').mockReturnValue('1.4.3');
  vi.spyOn(app, 'isPackaged', 'get').mockReturnValue(true);
});

const notes = (version: string) => ({ version, changelog: `- ${version}` });
const store = (record: object) => updateState.change((state) => ({ ...state, ...record }));
/** Starts the program twice. */
const start = async () => [await findWhatsNew(), await findWhatsNew()];

test('the notes of an update are shown once', async () => {
  const installTiming = { startedAt: Date.now() - 12_000, fromVersion: '1.4.2' };
  await store({ lastSeenVersion: '1.4.2', pending: notes('1.4.3'), installTiming });
  expect(await start()).toEqual([notes('1.4.3'), null]);
  expect(captured).toHaveBeenCalledWith('update_installed', {
    from: '1.4.2',
    to: '1.4.3',
    via: 'in_app',
    install_s: 12,
    progress_window: false,
  });
  const after = { version: 1, lastSeenVersion: '1.4.3', pending: null, installSeconds: [12] };
  expect(await updateState.read()).toEqual(after);
});

test.each([
  ['a patch that was installed in another way', '1.4.2', notes('1.4.3'), 'other'],
  ['a larger update', '1.3.0', null, 'other'],
  ['the first start', null, null, undefined],
])('shows the right notes after %s', async (_what, lastSeenVersion, news, via) => {
  scripted.cloud.answer(notes('1.4.3'), { when: '/version.json' });
  await store({ lastSeenVersion });
  expect(await start()).toEqual([news, null]);
  expect(captured.mock.calls[0]?.[1].via).toBe(via);
});

test('notes that are stored during the request to the site are kept', async () => {
  await store({ lastSeenVersion: '1.4.2' });
  scripted.cloud.answer(notes('1.4.3'), {
    when: '/version.json',
    until: Promise.resolve().then(() => store({ pending: notes('1.5.0') })),
  });
  expect(await start()).toEqual([notes('1.4.3'), null]);
  expect((await updateState.read()).pending).toEqual(notes('1.5.0'));
});
