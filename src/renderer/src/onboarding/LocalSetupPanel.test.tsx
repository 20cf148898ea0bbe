// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { UserConfigSchema } from '#shared/config';
import type { Kez } from '#shared/ipc/contract';
import { testKez } from '../link/testKez';
import { LocalSetupPanel } from './LocalSetupPanel';

vi.mock('../link/kez', () => import('../link/testKez'));

/** An answer that comes when the test wants. */
function later<T>() {
  let answer: (value: T) => void = () => {};
  const promise = new Promise<T>((resolve) => {
    answer = resolve;
  });
  return { promise, answer: (value: T) => act(async () => answer(value)) };
}

test('an answer that comes late tells nothing about another provider or model', async () => {
  const models = later<Awaited<ReturnType<Kez['llmListModels']>>>();
  const trial = later<Awaited<ReturnType<Kez['llmTest']>>>();
  testKez({
    getConfig: async () => ({ ...UserConfigSchema.parse({}), read_in: '' }),
    saveConfig: async () => {},
    saveApiKey: async () => {},
    llmListModels: () => models.promise,
    llmTest: () => trial.promise,
  });
  render(<LocalSetupPanel onStep={() => {}} onBack={() => {}} onDone={() => {}} />);
  fireEvent.change(screen.getByLabelText('API key'), { target: { value: 'a key' } });
  fireEvent.click(screen.getByRole('button', { name: 'Continue' }));
  expect(screen.getByRole<HTMLSelectElement>('combobox').disabled).toBe(true);
  await models.answer({ models: [] });

  fireEvent.click(await screen.findByRole('button', { name: 'Test' }));
  fireEvent.change(await screen.findByLabelText('Model'), { target: { value: 'another' } });
  await trial.answer({ ok: false, error: 'unauthorized' });
  expect(screen.queryByRole('alert')).toBeNull();
});
