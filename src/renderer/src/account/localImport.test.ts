import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalPeek } from '#shared/localImport';
import { testKez } from '../link/testKez';
import { offerLocalImport, offerLocalImportOnce, useImportOffer } from './localImport';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({ profileImportOffered: async () => ({ offered: false }) });

const peek = (found: Partial<LocalPeek>): LocalPeek => ({
  migratableCharacterIds: [],
  memoryOnlyCharacterIds: [],
  mcUsername: null,
  preferredName: null,
  hasCompanionData: true,
  hasData: true,
  untouchedSeedIds: [],
  ...found,
});
const nova = { migratableCharacterIds: ['nova'] };

beforeEach(() => {
  kez.push('onScopeChanged', { scope: 'a', reason: 'sign-in' });
  vi.clearAllMocks();
});

test.each<{ what: string; found: Partial<LocalPeek>; existing?: boolean; offered: boolean }>([
  { what: 'a companion', found: nova, offered: true },
  {
    what: 'a guide who has never been talked to',
    found: { migratableCharacterIds: ['juk'], untouchedSeedIds: ['juk'] },
    offered: false,
  },
  { what: 'a name for Minecraft, for a new account', found: { mcUsername: 'Ann' }, offered: true },
  {
    what: 'a name for Minecraft, for an old account',
    found: { mcUsername: 'Ann' },
    existing: true,
    offered: false,
  },
])(
  'after a sign-in, importing $what is offered: $offered',
  async ({ found, existing = false, offered }) => {
    kez.profilePeekLocal.mockResolvedValue(peek({ ...found, leavesOwnModel: true }));
    await offerLocalImport('sign_in', existing);
    const { offer, leavesOwnModel } = useImportOffer.getState();
    expect(offer !== null).toBe(offered);
    // The user is told about Kez Cloud in either case.
    expect(leavesOwnModel).toBe(true);
  },
);

test('if the party has no room for an import, the user is told once', async () => {
  const party = { count: 3, incoming: 2, limit: 4, fits: false };
  kez.profilePeekLocal.mockResolvedValue(peek({ ...nova, party }));
  await offerLocalImportOnce();
  expect(useImportOffer.getState()).toMatchObject({ offer: null, fullParty: party });
  expect(kez.profileImportOffered).toHaveBeenLastCalledWith('set');
  expect(kez.track).toHaveBeenCalledWith('local_import_party_full', {
    entry: 'boot',
    party_count: 3,
    incoming: 2,
    limit: 4,
  });

  kez.profileImportOffered.mockResolvedValueOnce({ offered: true });
  kez.profilePeekLocal.mockClear();
  await offerLocalImportOnce();
  expect(kez.profilePeekLocal).not.toHaveBeenCalled();
});
