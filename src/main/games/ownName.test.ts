import { randomUUID } from 'node:crypto';
import { expect, test } from 'vitest';
import { getCharacter, saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { freshUserData } from '../profile/freshUserData';
import { dontStarve } from './dontstarve/module';
import { latinName } from './latinName';
import { minecraft } from './minecraft/module';
import { stardew } from './stardew/module';

freshUserData();

test.each([
  ['小雪', 'XiaoXue'],
  ['林 黛玉', 'LinDaiYu'],
  ['Аня', 'Anya'],
  ['Юлия Щукина', 'YuliyaShchukina'],
  ['さくら', 'Sakura'],
  ['シャルロット', 'Sharurotto'],
  ['りょう', 'Ryou'],
  ['ファティマ', 'Fatima'],
  ['ゆっきー', 'Yukki'],
  ['지민', 'JiMin'],
  ['💖', ''],
])('%s is %s in Latin letters', (name, latin) => expect(latinName(name)).toBe(latin));

test.each([minecraft, stardew, dontStarve])(
  'before her first game, $displayName, a companion gets a unique name in Latin letters',
  async (game) => {
    const join = async (name: string, last_launched: string | null = null) => {
      const companion = await saveCharacter(
        testCompanion({ id: randomUUID(), name, last_launched }),
      );
      const named = await game.giveOwnName?.(companion);
      expect(await getCharacter(companion.id)).toEqual(named);
      return named?.username;
    };
    expect(await join('Аня')).toBe('Anya');
    expect(await join('аня')).toBe('Anya2');
    expect(await join('Anya')).toBeNull();
    // A world knows her as "Kez".
    expect(await join('小雪', '2026-01-01T00:00:00.000Z')).toBeNull();
    expect(await join('💖')).toBe('Kez2');
  },
);
