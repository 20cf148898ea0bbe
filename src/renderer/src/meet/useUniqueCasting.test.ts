// @vitest-environment happy-dom
import { renderHook, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { CharacterSchema } from '#shared/character';
import type { CreationResult } from '#shared/creation';
import { testKez } from '../link/testKez';
import { loadCharacters, useDataStore } from '../stores/dataStore';
import { useLateError } from '../stores/useReport';
import { useUniqueCasting } from './useUniqueCasting';

vi.mock('../link/kez', () => import('../link/testKez'));

const mira = CharacterSchema.parse({
  id: '00000000-0000-4000-8000-000000000001',
  name: 'Mira',
  persona: { source: 'Keeps a lighthouse.' },
  created: '2026-01-01',
});
let answer: (result: CreationResult) => void;
testKez({
  listCharacters: async () => [],
  getCharacter: async () => mira,
  generateUnique: () => new Promise((resolve) => (answer = resolve)),
});

beforeEach(async () => {
  await loadCharacters();
  renderHook(() => useUniqueCasting('female')).unmount();
});

test('a companion who is created after the user has left appears among the others', async () => {
  answer({ ok: true, characterId: mira.id });
  await waitFor(() => expect(useDataStore.getState().characters).toEqual([mira]));
});

test('a failed creation is reported after the user has left', () => {
  answer({ ok: false, code: 'network', message: '' });
  return waitFor(() => expect(useLateError.getState()).toContain('Check your connection'));
});
