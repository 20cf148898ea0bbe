// @vitest-environment happy-dom
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { UserConfigSchema } from '#shared/config';

vi.mock('../../link/kez', () => import('../../link/testKez'));

import { testKez } from '../../link/testKez';

const { VoicePanel } = await import('./VoicePanel');
const { usePreferences } = await import('../../stores/preferences');
const { useLateError } = await import('../../stores/useReport');

const absent = { state: 'absent', bytes: 132_353_410 } as const;
const packs = {
  'tts-en': absent,
  'tts-kokoro': absent,
  'tts-zh': absent,
  'stt-sensevoice': absent,
};

test('a downloaded voice engine is selected, unless the user has chosen another since', async () => {
  let finish = () => {};
  const kez = testKez({
    speechPackStatus: async () => ({ packs }),
    speechPackDownload: () => new Promise((resolve) => (finish = resolve)),
    getConfig: async () => ({ ...UserConfigSchema.parse({}), read_in: 'local' }),
    saveConfig: async () => {},
    voiceElevenKeyStatus: async () => ({ present: false }),
  });
  render(<VoicePanel mode="mykeys" />);
  fireEvent.click(screen.getByRole('radio', { name: 'On this device' }));
  const engine = await screen.findByRole('combobox', { name: 'Voice engine' });
  await screen.findAllByRole('button', { name: 'Download…' });
  fireEvent.change(engine, { target: { value: 'kokoro' } });
  fireEvent.click(await screen.findByRole('button', { name: 'Download (126 MB)' }));
  expect(engine).toHaveProperty('value', 'fast');
  finish();
  await waitFor(() => expect(engine).toHaveProperty('value', 'kokoro'));
  expect(kez.saveConfig.mock.lastCall?.[0]).toMatchObject({
    tts_engine: 'local',
    local_tts_model: 'kokoro',
  });

  const recogniser = screen.getByRole('combobox', { name: 'Voice recognition' });
  fireEvent.change(recogniser, { target: { value: 'sensevoice' } });
  fireEvent.click(await screen.findByRole('button', { name: 'Download (126 MB)' }));
  fireEvent.change(recogniser, { target: { value: 'whisper' } });
  finish();
  await new Promise((resolve) => setTimeout(resolve));
  expect(recogniser).toHaveProperty('value', 'whisper');
});

test('a failed download is reported even after the user has left, with its reason', async () => {
  let fail = (_: Error) => {};
  testKez({
    speechPackStatus: async () => ({ packs }),
    speechPackDownload: () => new Promise((_, reject) => (fail = reject)),
    getConfig: async () => ({ ...UserConfigSchema.parse({}), read_in: 'local' }),
    voiceElevenKeyStatus: async () => ({ present: false }),
  });
  usePreferences.setState({ tts_engine: 'local', local_tts_model: 'fast' });
  const { unmount } = render(<VoicePanel mode="mykeys" />);
  const download = async () => {
    const [button] = await screen.findAllByRole('button', { name: 'Download…' });
    await waitFor(() => expect(button).toHaveProperty('disabled', false));
    fireEvent.click(button as HTMLElement);
    fireEvent.click(await screen.findByRole('button', { name: 'Download (126 MB)' }));
  };
  await download();
  fail(new Error('ENOSPC: no space left on device, write'));
  expect((await screen.findByRole('alert')).textContent).toContain('disk is full');
  await download();
  unmount();
  fail(new Error('SPEECH_DOWNLOAD_FAILED: HTTP 500'));
  await waitFor(() => expect(useLateError.getState()).toContain('Check your connection'));
});

const offeredIn = (name: string) =>
  [...screen.getByRole<HTMLSelectElement>('combobox', { name }).options].map(({ value }) => value);

const NO_VOICE = 'No voice on this device speaks your language.';

test.each([
  ['en', ['fast', 'kokoro'], true, null],
  ['zh', ['fast'], true, null],
  ['ja', ['fast'], true, NO_VOICE],
  ['ru', ['fast'], false, NO_VOICE],
  ['pt-BR', ['fast'], false, NO_VOICE],
  ['es', ['kokoro'], false, null],
  ['it', ['kokoro'], false, null],
] as const)('offers what knows the language "%s"', async (ui_language, models, sense, note) => {
  const config = { ...UserConfigSchema.parse({ ui_language }), read_in: 'local' };
  testKez({
    speechPackStatus: async () => ({ packs }),
    getConfig: async () => config,
    saveConfig: async () => {},
    voiceElevenKeyStatus: async () => ({ present: false }),
  });
  usePreferences.setState({ tts_engine: 'local', local_tts_model: models[0] });
  render(<VoicePanel mode="mykeys" />);
  await waitFor(() => {
    expect(offeredIn('Voice engine')).toEqual(models);
    expect(offeredIn('Voice recognition').includes('sensevoice')).toBe(sense);
    expect(screen.queryByText(NO_VOICE)?.textContent ?? null).toBe(note);
  });
});
