// @vitest-environment happy-dom
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { useDataStore } from '../../stores/dataStore';
import { clearPlay, setPlay } from '../../stores/playing';
import { useSharing } from '../../stores/sharing';
import { useUiStore } from '../../stores/uiStore';
import type { VoiceState } from '../controller/state';
import { useVoiceStore } from '../controller/voiceStore';
import { AddToCall } from './AddToCall';
import CallHost from './CallHost';
import { CallNews } from './CallNews';
import { CallNotices } from './CallNotices';
import { CallTalk } from './CallTalk';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const companion = (id: string) =>
  ({ id, name: id, kind: 'custom', owner: null, created: '', metadata: {} }) as Character;

beforeEach(() => {
  useDataStore.setState({ characters: ['Mira', 'Tom', 'Li'].map(companion) });
  useVoiceStore.setState({ participants: ['Mira'], status: 'live' });
});

test('an added companion joins the call, and the dialog closes', async () => {
  render(<AddToCall />);
  fireEvent.click(screen.getByRole('button'));
  fireEvent.click(await screen.findByRole('button', { name: 'Tom' }));
  expect(useVoiceStore.getState().participants).toEqual(['Mira', 'Tom']);
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

test('when a game ends during a call, the call’s screen opens again', () => {
  const play = (kind: 'online' | null) =>
    act(() =>
      useDataStore.setState({
        summons: kind ? { Mira: { kind, game: 'stardew', characterId: 'Mira' } } : {},
      }),
    );
  useUiStore.getState().navigate({ kind: 'home' });
  render(<CallHost />);
  play('online');
  expect(useUiStore.getState().view).toEqual({ kind: 'home' });
  play(null);
  expect(useUiStore.getState().view).toEqual({ kind: 'voice-call', characterId: 'Mira' });
});

test('a finished game stays visible during a call until the user closes it', () => {
  const chat = { kind: 'chat', characterId: 'Mira' } as const;
  const chess = { characterId: 'Mira', game: 'chess', end() {} } as const;
  useUiStore.getState().navigate(chat);
  render(<CallHost />);
  act(() => setPlay({ ...chess, stage: 'on' }));
  act(() => setPlay({ ...chess, stage: 'open' }));
  expect(useUiStore.getState().view).toEqual(chat);
  act(() => clearPlay(chess));
  expect(useUiStore.getState().view).toEqual({ kind: 'voice-call', characterId: 'Mira' });
});

test('a user who leaves the start screen of Draw! during a call stays on the new screen', () => {
  const draw = { characterId: 'Mira', game: 'draw', end() {} } as const;
  render(<CallHost />);
  act(() => setPlay({ ...draw, stage: 'open' }));
  act(() => {
    useUiStore.getState().navigate({ kind: 'world' });
    clearPlay(draw);
  });
  expect(useUiStore.getState().view).toEqual({ kind: 'world' });
});

test('a failed share during a call shows the error, and another window can be chosen', () => {
  useSharing.setState({ error: 'Could not read that window.' });
  render(<CallNotices />);
  screen.getByText('Could not read that window.');
  fireEvent.click(screen.getByRole('button', { name: 'Share something else' }));
  expect(useUiStore.getState().modal).toEqual({ kind: 'share-screen', characterId: 'Mira' });
});

test('screen readers read each line once that the user can’t hear', () => {
  render(<CallHost />);
  const add = (at: number, by: string | null, isUnheard?: boolean) =>
    act(() =>
      useVoiceStore.setState(({ lines }) => ({
        lines: [...lines, { at, by, text: `line ${at}`, isUnheard }],
      })),
    );
  add(1, 'Mira', false);
  add(2, null);
  add(3, 'Mira', true);
  const read = screen.getByText('Mira: line 3');
  add(4, 'Mira', true);
  expect(read.parentElement?.textContent).toBe('Mira: line 3Mira: line 4');
  expect(screen.getByText('Mira: line 3')).toBe(read);
});

test('muting and a reconnection are both read, whichever comes first', () => {
  const read = () => [...document.querySelectorAll('[aria-live]')].map((text) => text.textContent);
  const change = (state: Partial<VoiceState>) => act(() => useVoiceStore.setState(state));
  render(<CallNews />);
  change({ reconnecting: true });
  change({ muted: true });
  expect(read()).toEqual(expect.arrayContaining(['Muted', 'Reconnecting…']));
  change({ reconnecting: false });
  expect(read()).toContain('Muted');
  expect(read()).not.toContain('Reconnecting…');
});

test('beside the chat, the call shows only the lines that the chat lacks, in order', () => {
  const say = (by: string | null, texts: string[]) => texts.map((text) => ({ by, text }));
  const said = [
    ...say('Mira', ['Hello?']),
    ...say(null, ['no mic']),
    ...say('Mira', ['I read fast.', 'Nice move.', 'Really.']),
    ...say(null, ['thanks']),
    ...say('Mira', ['My turn.']),
  ];
  const lines = said.map((line, at) => ({ ...line, at }));
  useVoiceStore.setState({ readsAlong: true, lines });
  const typed = new Set(['no mic', 'I read fast.', 'thanks']);
  render(<CallTalk characterId="Mira" typed={typed} />);
  const shown = [...screen.getByRole('log').querySelectorAll('p')].map((p) => p.textContent);
  expect(shown).toEqual(['Nice move. Really.', 'My turn.']);
});
