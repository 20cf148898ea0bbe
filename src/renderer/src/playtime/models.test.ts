// @vitest-environment happy-dom
import { renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { useModelListing } from './models';

vi.mock('../link/kez', () => import('../link/testKez'));

test('the models are listed once the user has opened Ollama and returns to the window', async () => {
  const kez = testKez({ llmListModels: async () => ({ models: [], error: 'network' }) });
  const { result } = renderHook(() => useModelListing('ollama'));
  await waitFor(() => expect(result.current.error).toBe('network'));
  const models = [{ id: 'qwen3', vision: 'no' } as const];
  kez.llmListModels.mockResolvedValue({ models });
  dispatchEvent(new Event('focus'));
  await waitFor(() => expect(result.current).toEqual({ models }));
});
