import { beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { useUiStore } from '../stores/uiStore';
import { summon } from './summon';

vi.mock('../link/kez', () => import('../link/testKez'));

const kez = testKez();
beforeEach(() => useUiStore.setState({ view: { kind: 'home' }, modal: null }));

test('summoning a companion from elsewhere opens the chat, which shows her game', async () => {
  kez.worldCheckNow.mockResolvedValue({ game: 'stardew', kind: 'open' } as never);
  await summon('juk', 'stardew');
  expect(kez.summon).toHaveBeenCalledWith('juk', 'stardew');
  expect(useUiStore.getState().view).toEqual({ kind: 'chat', characterId: 'juk' });
});

test('without an open world, the companion isn’t summoned, and the game’s setup opens', async () => {
  kez.worldCheckNow.mockResolvedValue({ game: 'stardew', kind: 'closed' } as never);
  await summon('juk', 'stardew');
  expect(useUiStore.getState()).toMatchObject({
    view: { kind: 'home' },
    modal: { kind: 'game-setup', characterId: 'juk', game: 'stardew' },
  });
});
