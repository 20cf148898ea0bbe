import type { Bot } from 'mineflayer';
import { expect, test } from 'vitest';
import { Company } from './company';

test.each([
  ['Sam', '', { Sam: 'Sammy', Kim: 'Kim (a guest)', Sammy: 'Sammy (a guest)' }],
  [null, '', { Sam: 'Sam (a guest)', Sammy: 'Sammy (a guest)' }],
  [null, 'xX_Sam', { xX_Sam: 'Sammy', Sammy: 'Sammy (a guest)' }],
])('knows the player as the owner (%s) or by the name "%s"', (owner, mc_username, names) => {
  const players = Object.fromEntries(
    [...Object.keys(names), 'Juk', 'Mira'].map((name) => [name, {}]),
  );
  const company = new Company(
    { players, username: 'Mira' } as unknown as Bot,
    { joinTarget: { owner, mc_username }, preferred_name: 'Sammy' },
    { companions: ['Juk'] },
  );
  const called = Object.keys(names).map((name) => [name, company.call(name)]);
  expect(Object.fromEntries(called)).toEqual(names);
  expect(company.call('Juk')).toBe('Juk');
  expect(company.hasGuests()).toBe(true);
});
