import { expect, test } from 'vitest';
import { countsAsHomeSlot } from './homeSlots';

const id = 'f3b0c442-98fc-4c14-9afb-f4c8996fb924';

test.each([
  { is_default: true, owner: null, user: 'me', slot: false },
  { is_default: true, owner: null, user: 'me', added: true, slot: true },
  { is_default: false, owner: null, user: null, slot: true },
  { is_default: false, owner: 'me', user: 'me', slot: true },
  { is_default: false, owner: 'me', user: null, slot: false },
  { is_default: false, owner: 'you', user: 'me', slot: false },
  { is_default: false, owner: 'you', user: 'me', added: true, slot: true },
])('whether a companion takes a home slot: %j', ({ is_default, owner, user, added, slot }) => {
  const ids = new Set(added ? [id] : []);
  expect(
    countsAsHomeSlot(
      { id, is_default, owner },
      { currentUserId: user, addedDefaultIds: ids, addedWorldIds: ids },
    ),
  ).toBe(slot);
});
