import { describe, expect, it } from 'vitest';
import { CharacterSchema, cloudAvatarOf } from './character';
import {
  foldLatin,
  legacyMcUsernameFromName,
  mcUsernameFromName,
  stardewNameFromRaw,
} from './gameNames';
import { countsAsHomeSlot } from './homeSlots';
import { portraitRegenCountOf, portraitVersionIndex, portraitVersionsOf } from './portraits';

const id = 'f3b0c442-98fc-4c14-9afb-f4c8996fb924';
const least = { id, name: 'Pip', persona: { source: 'A sparrow.' }, created: '2026-01-01' };

describe('CharacterSchema', () => {
  it('fills in what an old record lacks', () => {
    expect(CharacterSchema.parse(least)).toEqual({
      ...least,
      kind: 'custom',
      public_id: null,
      persona: { source: 'A sparrow.', expanded: '' },
      is_default: false,
      shared: true,
      slug: null,
      metadata: {},
      last_launched: null,
      playtime_ms: 0,
      portrait_image: null,
      skin: { source: 'none', mojang_username: null, png_sha256: null, applied_at: null },
      username: null,
    });
  });

  it.each([
    [{ id: 'my-companion' }, 'characterId must be a UUID v4'],
    [{ portrait_image: 'data:,' }, 'portrait_image must be a path reference, not a data URL'],
    [{ persona: { source: '' } }, expect.any(String)],
    [{ username: 'Pip-01' }, expect.any(String)],
    [{ username: '' }, expect.any(String)],
    [{ username: 'P'.repeat(17) }, expect.any(String)],
    [{ public_id: 'ab12' }, expect.any(String)],
  ])('refuses %j', (change, message) => {
    const result = CharacterSchema.safeParse({ ...least, ...change });
    expect(result.error?.issues[0]?.message).toEqual(message);
  });
});

describe('metadata', () => {
  it('skips portrait versions that are damaged', () => {
    const portrait_versions = [
      { file: 'a.png', created_at: 't', source: 'ai' },
      { file: 'b.png' },
      null,
    ];
    expect(portraitVersionsOf({ metadata: { portrait_versions } })).toEqual([
      { file: 'a.png', created_at: 't', source: 'upload' },
    ]);
  });

  it.each([
    [`${id}-V3.PNG`, 3],
    [`${id}-v03.png`, 3],
    [`${id}.png`, null],
    [`x${id}-v1.png`, null],
  ])('finds the version of %s', (file, index) => {
    expect(portraitVersionIndex(id, file)).toBe(index);
  });

  it.each([
    [2.7, 2],
    [-1, 0],
    ['3', 0],
  ])('reads %j regenerations as %i', (portrait_regen_count, count) => {
    expect(portraitRegenCountOf({ metadata: { portrait_regen_count } })).toBe(count);
  });

  it.each([
    [
      { url: 'https://x/a.zip', size_bytes: 5 },
      { url: 'https://x/a.zip', sizeBytes: 5 },
    ],
    [{ url: 'http://x/a.zip', size_bytes: 5 }, null],
    [{ url: 'https://x/a.zip', size_bytes: 0 }, null],
  ])('reads the avatar %j', (avatar, read) => {
    expect(cloudAvatarOf({ metadata: { avatar } })).toEqual(read);
  });
});

it.each([
  { is_default: true, owner: null, user: 'me', slot: false },
  { is_default: true, owner: null, user: 'me', added: true, slot: true },
  { is_default: false, owner: null, user: null, slot: true },
  { is_default: false, owner: 'me', user: 'me', slot: true },
  { is_default: false, owner: 'me', user: null, slot: false },
  { is_default: false, owner: 'you', user: 'me', slot: false },
  { is_default: false, owner: 'you', user: 'me', added: true, slot: true },
])('home slot: %j', ({ is_default, owner, user, added, slot }) => {
  const ids = new Set(added ? [id] : []);
  expect(
    countsAsHomeSlot(
      { id, is_default, owner },
      { currentUserId: user, addedDefaultIds: ids, addedWorldIds: ids },
    ),
  ).toBe(slot);
});

describe('names for games', () => {
  it.each([
    ['Café Ünïcörn', 'Cafe Unicorn'],
    ['Straße', 'Strasse'],
    ['Łódź', 'Lodz'],
    ['Ærøskøbing', 'AEroskobing'],
    ['Þorn İı Ǿ', 'Thorn Ii O'],
    ['小鸟 é1', '小鸟 e1'],
    [null, ''],
  ])('folds %s', (name, folded) => {
    expect(foldLatin(name)).toBe(folded);
  });

  it.each([
    [mcUsernameFromName, 'Café Ünïcörn', 'CafeUnicorn'],
    [legacyMcUsernameFromName, 'Café Ünïcörn', 'Cafncrn'],
    [mcUsernameFromName, 'Captain of the Northern Lights', 'CaptainoftheNort'],
    [mcUsernameFromName, '小鸟', 'Kez'],
    [stardewNameFromRaw, '  Crème-Brûlée  ', 'Creme-Brulee'],
    [stardewNameFromRaw, 'Captain of the Northern Lights', 'Captain of the Northern '],
  ])('%o of %s', (derive, name, derived) => {
    expect(derive(name)).toBe(derived);
  });
});
