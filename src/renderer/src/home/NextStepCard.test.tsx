// @vitest-environment happy-dom

import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { testKez } from '../link/testKez';
import { useUiStore } from '../stores/uiStore';
import { NextStepCard } from './NextStepCard';
import type { PartyMember } from './useParty';

vi.mock('../link/kez', () => import('../link/testKez'));

const member = (name: string): PartyMember => ({
  companion: { id: name, name } as Character,
  presence: { category: 'idle', label: '' },
});
const step = (characterId: string, source: 'plan' | 'goal') => ({
  characterId,
  source,
  at: Date.now(),
  surface: 'chat' as const,
  game: null,
  text: `Something with ${characterId}`,
});

test('a plan is suggested before a goal, until it is dismissed or taken up', async () => {
  const steps = { mira: step('mira', 'goal'), Oru: step('Oru', 'plan') };
  const kez = testKez({ homeNextSteps: async () => steps });
  await act(async () => render(<NextStepCard party={[member('mira'), member('Oru')]} />));
  expect(screen.getByRole('region', { name: 'Up next with Oru' }).textContent).toContain(
    'Something with Oru',
  );
  fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }));
  fireEvent.click(screen.getByRole('button', { name: 'Message mira' }));
  expect(useUiStore.getState().view).toEqual({ kind: 'chat', characterId: 'mira' });
  expect(kez.track.mock.calls.map(([event, about]) => [event, about?.character_id])).toEqual([
    ['home_next_step_shown', 'Oru'],
    ['home_next_step_shown', 'mira'],
    ['home_next_step_clicked', 'mira'],
  ]);

  kez.homeNextSteps.mockResolvedValue({});
  await act(async () => kez.push('onHomeNextStepChanged', { characterId: 'mira' }));
  expect(screen.queryByRole('region')).toBeNull();
});
