// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { UserConfigSchema } from '#shared/config';
import { testKez } from '../link/testKez';
import { useUiStore } from '../stores/uiStore';
import { moveIn } from './moveIn';

vi.mock('../link/kez', () => import('../link/testKez'));

test('after a restart for a permission, a user without an account continues the same action', async () => {
  const share = { kind: 'share-screen', characterId: 'mira' } as const;
  testKez({
    getConfig: async () => ({ ...UserConfigSchema.parse({}), read_in: 'local' }),
    getCharacter: async () => ({ id: 'mira' }) as Character,
    permissionsTakeResume: async () => share,
  });
  useUiStore.setState({ view: { kind: 'onboard', signin: true } });
  await moveIn({ tutorial: false, characterId: null });
  expect(useUiStore.getState()).toMatchObject({
    view: { kind: 'chat', characterId: 'mira' },
    modal: share,
  });
});
