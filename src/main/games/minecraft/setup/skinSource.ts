import { join } from 'node:path';
import { isRecord, parseObjectText } from '#shared/json';
import { readIfThere } from '../../../storage/files';
import { GameChanges } from './changes';

const SOURCE = 'KezLocal';

const skinSource = (skinServerBaseUrl: string) => ({
  name: SOURCE,
  type: 'Legacy',
  skin: `${skinServerBaseUrl.replace(/\/+$/, '')}/skins/{USERNAME}.png`,
  checkPNG: true,
  model: 'auto',
});

/** What the mod does where the player hasn't set it up. */
const FRESH = {
  loadlist: [
    { name: 'GameProfile', type: 'GameProfile' },
    {
      name: 'Mojang',
      type: 'MojangAPI',
      apiRoot: 'https://api.mojang.com/',
      sessionRoot: 'https://sessionserver.mojang.com/',
    },
  ],
  enableTransparentSkin: true,
  enableUpdateSkull: true,
  enableLocalProfileCache: false,
  enableCacheAutoClean: true,
};

/** Versions of the mod differ in where they look. */
const SETTINGS = [['CustomSkinLoader'], ['config', 'CustomSkinLoader']].map((folders) =>
  join(...folders, 'CustomSkinLoader.json'),
);

/** Returns whether the mod asks the skin server; the player may have removed that. */
export async function hasSkinSource(gameDir: string): Promise<boolean> {
  const texts = await Promise.all(SETTINGS.map((name) => readIfThere(join(gameDir, name))));
  return texts.some((text) => text?.includes(SOURCE));
}

/** Has the mod ask the skin server first; whatever else the player has set stays. */
export async function setSkinSource(
  gameDir: string,
  skinServerBaseUrl: string,
  changes = new GameChanges(),
): Promise<void> {
  for (const name of SETTINGS) {
    const file = join(gameDir, name);
    const text = await readIfThere(file);
    const settings = parseObjectText(text);
    // The player may still find something in it.
    if (text !== undefined && !settings) await changes.setAside(file, '.bak');
    const { loadlist } = settings ?? FRESH;
    const others = (Array.isArray(loadlist) ? loadlist : []).filter(
      (source) => !isRecord(source) || source.name !== SOURCE,
    );
    const sources = [skinSource(skinServerBaseUrl), ...others];
    const changed = { ...(settings ?? FRESH), loadlist: sources };
    await changes.write(file, `${JSON.stringify(changed, null, 2)}\n`);
  }
}
