// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useVoiceStore } from '../call/controller/voiceStore';
import { KEYS } from '../components/keys';
import { useUiStore } from '../stores/uiStore';
import { App } from './App';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./screens', () => ({
  ALONE: {},
  WITHOUT_RAIL: {},
  SCREENS: {
    loading: () => 'Loading',
    chat({ characterId }: { characterId: string }) {
      if (characterId === 'ada') throw new Error('Her chat has a hole.');
      return `Chat with ${characterId}`;
    },
  },
}));

test('if one companion’s screen fails, the others still open', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  render(<App />);
  const open = (characterId: string) =>
    act(async () => useUiStore.getState().navigate({ kind: 'chat', characterId }));
  await open('ada');
  await screen.findByRole('button', { name: 'Try again' });
  await open('ben');
  expect(screen.getByRole('main').textContent).toBe('Chat with ben');
});

test('a call can be muted by key before the rest of the call has loaded', () => {
  useVoiceStore.setState({ participants: ['ben'], status: 'connecting' });
  const { container } = render(<App />);
  fireEvent.click(container.querySelector(`[aria-keyshortcuts="${KEYS.mute}"]`) as Element);
  screen.getByText('Muted');
});
