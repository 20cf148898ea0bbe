import { expect, test } from 'vitest';
import { parseRobloxLink } from './links';

test.each([
  ['https://www.roblox.com/games/920587237/Adopt-Me', 920587237],
  ['roblox.com/de/games/920587237', 920587237],
  ['https://web.roblox.com/Games/Start?placeid=42', 42],
  ['https://www.roblox.com/games/start?placeId=42&launchData=x', 42],
  ['https://www.roblox.com/users/42/profile', null],
  ['https://www.roblox.com/a/b/games/42', null],
  ['https://roblox.com.example/games/42', null],
  ['ftp://roblox.com/games/42', null],
  ['roblox.com/games/42 look', null],
  ['roblox.com/games/12345678901234567890', null],
  ['roblox.com/games/0', null],
  ['', null],
])('the link %s has the place id %s', (link, placeId) => {
  expect(parseRobloxLink(link)).toEqual(placeId && { placeId });
});
