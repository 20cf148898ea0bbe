// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { CharacterSchema } from '#shared/character';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import { CharactersScreen } from './CharactersScreen';

vi.mock('../link/kez', () => import('../link/testKez'));
testKez({ homeNextSteps: async () => ({}) });

test('the next day, the home screen names the companion of the last talk', async () => {
  const companion = (name: string, last_chatted?: string) =>
    CharacterSchema.parse({
      id: crypto.randomUUID(),
      name,
      persona: { source: '…', expanded: '…' },
      created: '2026-01-01T00:00:00.000Z',
      last_chatted,
    });
  useDataStore.setState({ characters: [companion('Juk'), companion('Mira')] });
  await act(async () => render(<CharactersScreen />));
  screen.getByText('Say hi to Juk.');
  const yesterday = new Date(Date.now() - 86_400_000).toISOString();
  act(() =>
    useDataStore.setState({ characters: [companion('Juk'), companion('Mira', yesterday)] }),
  );
  screen.getByText('Pick up where you left off with Mira.');
});
