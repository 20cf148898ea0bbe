import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { strayCopies } from './relocation';

freshUserData();

test('only other copies in the home folder count as leftovers, each once', () => {
  const home = join(userDataRoot(), 'home');
  const place = (...parts: string[]) => {
    const path = join(userDataRoot(), ...parts);
    mkdirSync(path, { recursive: true });
    return path;
  };
  const running = place('home/Applications/Kez.app');
  const leftover = place('home/Downloads/Kez.app');
  const others = [place('Applications/Kez.app'), place('home2/Kez.app'), place('home/Other.app')];
  const candidates = [leftover, `${leftover}/`, running, ...others, join(home, 'gone/Kez.app')];
  expect(strayCopies(candidates, running, home)).toEqual([leftover]);
});
