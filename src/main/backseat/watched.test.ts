import { expect, test } from 'vitest';
import { classifyWatched, WatchedTally, watchedProps } from './watched';

test.each([
  ['Roblox', 'roblox'],
  ['Roblox - Google Chrome', 'browser'],
  ['YouTube - Google Chrome', 'video'],
  ['Watch a film | Disney+', 'video'],
  ['Disney+ | Home', 'video'],
  ['Minecraft* 1.21.1', 'minecraft'],
  ['Modded Minecraft* 1.20', 'minecraft'],
  ['Minecraft Dungeons', 'minecraft_dungeons'],
  ['HELLDIVERS™ 2', 'helldivers_2'],
  ['cs2', 'counter_strike'],
  ['CS2 - Steam', 'other'],
  ['Rust', 'rust'],
  ['Rust Console Edition', 'other'],
  ['Pokémon Showdown', 'pokemon'],
  ['原神', 'genshin_impact'],
  ['Entire Screen', 'unknown'],
  ['Built-in Retina Display', 'unknown'],
  ['屏幕 2', 'unknown'],
  ['', 'unknown'],
])('the window title "%s" is classified as %s', (title, expected) => {
  const watched = classifyWatched(title);
  expect(watched.kind === 'game' ? watched.game : watched.kind).toBe(expected);
});

test.each([
  [['YouTube', 'Netflix', 'Roblox', 'Roblox'], { kind: 'game', game: 'roblox' }],
  [['Roblox', 'Minecraft'], { kind: 'game', game: 'roblox' }],
  [['Notes', 'Safari'], { kind: 'other' }],
  [['Screen 1'], { kind: 'unknown' }],
])('the most watched among %j is %j', (titles, expected) => {
  const tally = new WatchedTally();
  for (const title of titles) tally.note(title);
  expect(tally.top()).toEqual(expected);
  expect(watchedProps('roblox', tally.top())).toMatchObject({ game_source: 'tile' });
});
