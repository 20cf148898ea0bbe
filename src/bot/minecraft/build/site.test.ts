import { expect, test } from 'vitest';
import { load } from '../../../../dev/minecraft/squid';
import { loadLibraries, Vec3 } from '../libraries';
import type { Self } from '../self';
import { wall } from './plans';
import { siteFor } from './site';

test('she builds beside a mountain, and not inside it', () => {
  loadLibraries(load);
  const blockAt = (position: Vec3) => {
    const isGround = position.y < (position.x > 0 ? 90 : 64);
    return {
      position,
      name: isGround ? 'stone' : 'air',
      boundingBox: isGround ? 'block' : 'empty',
    };
  };
  const self = { bot: { blockAt }, claims: { isYard: () => false }, company: { others: [] } };
  const site = siteFor(wall(4, 2, 'planks'), new Vec3(0, 64, 0), self as unknown as Self);
  expect(site?.y).toBe(64);
  expect(site?.x).toBeLessThan(0);
});
