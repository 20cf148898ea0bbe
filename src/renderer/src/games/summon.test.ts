import { beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { useUiStore } from '../stores/uiStore';
import { summon } from './summon';

vi.mock('../link/kez', () => import('../link/testKez'));

const kez = testKez();
beforeEach(() => useUiStore.setState({ view: { kind: 'home' }, modal: null }));

test('whoever summons her elsewhere is led to where her game shows', async () => {
  kez.worldCheckNow.mockResolvedValue({ game: 'stardew', kind: 'open' } as never);
  await summon('juk', 'stardew');
  expect(kez.summon).toHaveBeenCalledWith('juk', 'stardew');
  expect(useUiStore.getState().view).toEqual({ kind: 'chat', characterId: 'juk' });
});

test('without a world she isn’t called, and the user learns how to open one', async () => {
  kez.worldCheckNow.mockResolvedValue({ game: 'stardew', kind: 'closed' } as never);
  await summon('juk', 'stardew');
  expect(useUiStore.getState()).toMatchObject({
    view: { kind: 'home' },
    modal: { kind: 'game-setup', characterId: 'juk', game: 'stardew' },
  });
});
