import { expect, test } from 'vitest';
import { profileAccess, profileKind, profileTabs } from './access';

test('distinguishes custom, awakened, shared and built-in companions', () => {
  const kindOf = (fields: object, userId: string | null = 'me') =>
    profileKind({ is_default: false, owner: null, kind: 'custom', ...fields }, userId);
  expect(kindOf({})).toBe('custom');
  expect(kindOf({ owner: 'me', kind: 'unique' })).toBe('awakened');
  expect(kindOf({ owner: 'you' })).toBe('world');
  expect(kindOf({ owner: 'me' }, null)).toBe('world');
  expect(kindOf({ owner: 'you', is_default: true })).toBe('builtin');
});

test('shows only the settings that the user may see for this kind of companion', () => {
  const layout = (input: Omit<Parameters<typeof profileAccess>[0], 'ownVoice'>) => {
    const access = profileAccess({ ...input, ownVoice: false });
    return profileTabs(input.kind, (row) => access[row] !== 'hidden').map(
      ({ tab, groups }) =>
        `${tab}: ${groups.flatMap(({ section, rows }) => [...(section ? [`(${section})`] : []), ...rows]).join(' ')}`,
    );
  };
  expect(layout({ kind: 'custom', inLibrary: true, room: { movedInHere: true } })).toEqual([
    'look: card_image avatar floating_avatar',
    'voice: voice',
    'personality: about persona knowledge',
    'games: skin chess dst',
    'razodadad: desktop_room room idle_lines intro',
    'more: (sharing) public (danger) reset_memory unbind',
  ]);
  expect(layout({ kind: 'world', inLibrary: true })).toEqual([
    'overview: ',
    'settings: avatar floating_avatar knowledge dst',
    'more: (danger) reset_memory unbind',
  ]);
  expect(layout({ kind: 'builtin', inLibrary: false })).toEqual(['overview: ']);
  const awakened = profileAccess({ kind: 'awakened', inLibrary: true, ownVoice: true });
  expect(Object.entries(awakened).flatMap(([row, at]) => (at === 'locked' ? [row] : []))).toEqual([
    'voice',
    'about',
    'persona',
    'chess',
    'others_hear',
  ]);
});
