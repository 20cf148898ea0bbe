// @vitest-environment happy-dom

import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useVoiceStore } from '../call/controller/voiceStore';
import type { View } from '../stores/places';
import { playsOf, setPlay, usePlaying } from '../stores/playing';
import { type Share, useSharing } from '../stores/sharing';
import { useUiStore } from '../stores/uiStore';
import { ReturnTile } from './ReturnTile';

vi.mock('../link/kez', () => import('../link/testKez'));

test('leads back to a running game or else to a call, but not from their own screens', () => {
  const at = (view: View) => {
    act(() => useUiStore.getState().navigate(view));
    return screen.queryByRole('button')?.getAttribute('aria-label');
  };
  const mira = { kind: 'chat', characterId: 'mira' } as const;
  useVoiceStore.setState({ participants: ['mira'], status: 'live' });
  render(<ReturnTile />);
  expect(at({ kind: 'home' })).toBe('Voice call');
  const share = { characterId: 'mira', sourceName: 'Screen 1' } as Share;
  act(() => useSharing.setState({ share }));
  expect(at({ kind: 'home' })).toBe('Sharing your screen');
  act(() => useSharing.setState({ share: null }));
  expect(at({ kind: 'voice-call', characterId: 'mira' })).toBeUndefined();
  act(() => setPlay({ characterId: 'mira', game: 'chess', stage: 'on', end() {} }));
  expect(at(mira)).toBeUndefined();
  expect(at({ kind: 'chat', characterId: 'juk' })).toBe('Chess');
  expect(at({ kind: 'world' })).toBeUndefined();
  expect(at({ kind: 'voice-call', characterId: 'mira' })).toBe('Chess');
  act(() => setPlay({ characterId: 'ann', game: 'draw', stage: 'on', end() {} }));
  act(() => usePlaying.setState({ plays: playsOf('ann') }));
  const draw = { kind: 'draw', characterId: 'ann' } as const;
  expect(at(draw)).toBeUndefined();
  act(() => setPlay({ characterId: 'ann', game: 'draw', stage: 'open', end() {} }));
  expect(at(draw)).toBe('Voice call');
  expect(at({ ...draw, kind: 'chat' })).toBe('Voice call');
  act(() => setPlay({ characterId: 'mira', game: 'chess', stage: 'on', end() {} }));
  fireEvent.click(screen.getByRole('button'));
  expect(useUiStore.getState().view).toEqual(mira);
});
