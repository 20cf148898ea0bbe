import { expect, test, vi } from 'vitest';
import { railParty } from './party';

vi.mock('../link/kez', () => import('../link/testKez'));

test('the party is sorted by the last contact, then by age', () => {
  const companion = (id: string, created: string, chatted?: string, launched?: string) => ({
    id,
    created,
    last_chatted: chatted,
    last_launched: launched ?? null,
  });
  const party = railParty([
    companion('old', '2026-01-01'),
    companion('new', '2026-02-01'),
    companion('chatted', '2026-01-01', '2026-03-01'),
    companion('played', '2026-01-01', '2026-01-02', '2026-03-02'),
  ]);
  expect(party.map((c) => c.id)).toEqual(['played', 'chatted', 'new', 'old']);
});
