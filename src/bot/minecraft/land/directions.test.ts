import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { Vec3 as Vector } from 'vec3';
import { expect, test } from 'vitest';
import { describeWay, parseDirections } from './directions';

const load = createRequire(join(import.meta.dirname, '../../../../packs/minecraft/package.json'));
const { Vec3 } = load('vec3') as { Vec3: typeof Vector };

test.each(['30 steps north', '30 steps north-west', '9 steps south-east'])(
  '"%s" is read as the place that is described by these words',
  (words) => {
    const here = new Vec3(100, 64, -20);
    const there = parseDirections(words, here);
    expect(there && describeWay(here, there)).toBe(words);
  },
);
