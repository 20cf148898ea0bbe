// @vitest-environment happy-dom
import { fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { DrawGameState } from '#shared/draw/state';
import { testKez } from '../link/testKez';
import { Gallery } from './Gallery';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./pictures', async (load) => ({
  ...(await load<object>()),
  composeCellPng: async () => 'data:image/png;base64,AAAA',
}));

test('if a picture can’t be saved, the error shows on the picture', async () => {
  testKez({
    getSite: async () => ({}) as never,
    drawSaveGallery: async () => {
      throw new Error('The disk is full.');
    },
  });
  const entry = { round: 1, drawer: 'player', word: 'cat', guessed: false, strokes: [] };
  const game = { characterId: 'juk', rounds: 1, scores: {}, gallery: [entry] };
  render(
    <Gallery game={{ playerName: 'Ann', aiName: 'Juk', ...game } as unknown as DrawGameState} />,
  );
  fireEvent.click(screen.getByRole('button', { name: 'cat' }));
  const picture = within(await screen.findByRole('dialog'));
  expect(picture.queryByRole('alert')).toBeNull();
  fireEvent.click(picture.getByRole('button', { name: 'Save to Downloads' }));
  expect((await picture.findByRole('alert')).textContent).toBeTruthy();
});
