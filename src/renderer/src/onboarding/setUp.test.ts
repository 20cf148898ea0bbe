import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../link/testKez';
import { setUpProfile } from './setUp';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('../stores/changeConfig', () => ({ changeConfig: async () => {} }));
const kez = testKez({ prefsSave: async () => {}, charsAddToLibrary: async () => {} });

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const offline = { ok: false, code: 'network', message: '' } as const;
const full = { ok: false, code: 'slot_limit', message: '' } as const;
const found = { ok: true, characterId: 'ana' } as const;

test.each([
  ['a network that comes back', [offline, offline, found], 'ana', 3],
  ['a network that doesn’t come back', Array(50).fill(offline), null, 12],
  ['a full party', [full, found], null, 1],
])(
  'creates the first companion, and tries again only without a network: %s',
  async (_, answers, whom, asked) => {
    kez.generateUnique.mockReset();
    for (const answer of answers) kez.generateUnique.mockResolvedValueOnce(answer);
    const wish = { preferences: {}, gender: 'other' } as const;
    const setUp = setUpProfile({ name: 'Sam', wish, ownModel: null, onKnown: () => {} });
    await vi.runAllTimersAsync();
    expect(await setUp).toBe(whom);
    expect(kez.generateUnique).toHaveBeenCalledTimes(asked);
  },
);
