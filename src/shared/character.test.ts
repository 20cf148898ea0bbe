import { expect, test } from 'vitest';
import { CharacterSchema, cloudAvatarOf } from './character';

const id = 'f3b0c442-98fc-4c14-9afb-f4c8996fb924';
const least = { id, name: 'Pip', persona: { source: 'A sparrow.' }, created: '2026-01-01' };

test('fills in what an old record lacks', () => {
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

test.each([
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

test.each([
  [
    { url: 'https://x/a.zip', size_bytes: 5 },
    { url: 'https://x/a.zip', sizeBytes: 5 },
  ],
  [{ url: 'http://x/a.zip', size_bytes: 5 }, null],
  [{ url: 'https://x/a.zip', size_bytes: 0 }, null],
])('reads the avatar %j', (avatar, read) => {
  expect(cloudAvatarOf({ metadata: { avatar } })).toEqual(read);
});
