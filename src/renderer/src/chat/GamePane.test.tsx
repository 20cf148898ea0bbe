// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { setPlay } from '../stores/playing';
import ChatScreen from './ChatScreen';

vi.mock('../link/kez', () => import('../link/testKez'));

test('a hidden chat announces new messages, and only a running game asks before it ends', async () => {
  const kez = testKez({
    chatHistory: async () => [{ id: 'a', role: 'companion', text: 'hey', ts: 1 }],
  });
  const end = vi.fn();
  const play = { characterId: 'juk', game: 'stardew', end };
  setPlay({ ...play, stage: 'on' });
  render(<ChatScreen characterId="juk" />);
  await screen.findByText('hey');
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

  press('Hide chat');
  expect(screen.queryByRole('textbox')).toBeNull();
  const writes = (id: string, more: object) =>
    act(async () =>
      kez.push('onChatMessage', {
        characterId: 'juk',
        message: { id, role: 'companion', text: 'look', ts: 2, ...more },
      }),
    );
  await writes('b', { voice: true });
  screen.getByRole('button', { name: 'Show chat' });
  await writes('c', {});
  await screen.findByRole('button', { name: 'Show chat, new messages' });
  press('Show chat, new messages');
  screen.getByRole('textbox');

  press('End game');
  press('Cancel');
  expect(end).not.toHaveBeenCalled();
  act(() => setPlay({ ...play, stage: 'open' }));
  press('Close');
  expect(end).toHaveBeenCalled();
});

test('a message from one companion isn’t announced in the chat of another', async () => {
  testKez({
    chatHistory: async (characterId) => [
      { id: characterId, role: 'companion', text: `I am ${characterId}`, ts: 1 },
    ],
  });
  for (const characterId of ['ada', 'ben']) {
    setPlay({ characterId, game: 'stardew', stage: 'on', end: () => {} });
  }
  const { rerender } = render(<ChatScreen characterId="ada" />);
  await screen.findByText('I am ada');
  fireEvent.click(screen.getByRole('button', { name: 'Hide chat' }));
  rerender(<ChatScreen characterId="ben" />);
  await screen.findByText('I am ben');
  screen.getByRole('button', { name: 'Show chat' });
});
