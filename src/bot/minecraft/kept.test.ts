import { expect, test } from 'vitest';
import { load } from '../../../dev/minecraft/squid';
import { Kept } from './kept';
import { loadLibraries, Vec3 } from './libraries';

test('she tells worlds of the same name apart', () => {
  loadLibraries(load);
  // An earlier version of the program has stored a single world.
  let stored: Record<string, unknown> = { places: [['home', [1, 2, 3]]], blocks: ['1,2,3'] };
  const visit = (seed: string | undefined, newPlace?: string) => {
    const kept = new Kept(stored, seed, (changed) => {
      stored = JSON.parse(JSON.stringify(changed));
    });
    const known = [...kept.places.keys(), ...kept.blocks];
    if (newPlace) kept.places.set(newPlace, new Vec3(4, 5, 6));
    kept.end();
    return known;
  };
  expect(visit('1')).toEqual(['home', '1,2,3']);
  expect(visit('2', 'cave')).toEqual([]);
  expect(visit('1')).toEqual(['home', '1,2,3']);
  expect(visit('2')).toEqual(['cave']);
});

test('the next evening she still knows where she has put the player’s things', () => {
  loadLibraries(load);
  let stored: Record<string, unknown> = {};
  const open = () =>
    new Kept(stored, '1', (changed) => {
      stored = structuredClone(changed);
    });
  const before = open();
  const at = new Vec3(4, 65, 6);
  before.deposits.set(`${at} diamond`, { at, item: 'diamond', count: 6 });
  before.borrowed.set('diamond_pickaxe', 1);
  before.end();
  const after = open();
  after.end();
  expect([after.deposits, after.borrowed]).toEqual([before.deposits, before.borrowed]);
});

test('the next evening she still tells the places of the Nether apart', () => {
  loadLibraries(load);
  let stored: Record<string, unknown> = { places: [['home', [1, 2, 3]]], blocks: ['1,2,3'] };
  const open = () =>
    new Kept(stored, '1', (changed) => {
      stored = JSON.parse(JSON.stringify(changed));
    });
  const before = open();
  before.enter('nether');
  expect([...before.places.keys(), ...before.blocks]).toEqual([]);
  before.places.set('fortress', new Vec3(4, 5, 6));
  before.end();
  const after = open();
  expect([...after.places.keys(), ...after.blocks]).toEqual(['home', '1,2,3']);
  after.enter('nether');
  expect([...after.places.keys()]).toEqual(['fortress']);
  after.end();
});
