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

/** The mod's default settings. */
const DEFAULTS = {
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

/** Different versions of the mod read different files. */
const SETTINGS = [['CustomSkinLoader'], ['config', 'CustomSkinLoader']].map((folders) =>
  join(...folders, 'CustomSkinLoader.json'),
);

/** Whether the mod uses our skin server. The player may have removed it. */
export async function hasSkinSource(gameDir: string): Promise<boolean> {
  const texts = await Promise.all(SETTINGS.map((name) => readIfThere(join(gameDir, name))));
  return texts.some((text) => text?.includes(SOURCE));
}

/** Makes our skin server the mod's first source. The player's other settings stay. */
export async function setSkinSource(
  gameDir: string,
  skinServerBaseUrl: string,
  changes = new GameChanges(),
): Promise<void> {
  for (const name of SETTINGS) {
    const file = join(gameDir, name);
    const text = await readIfThere(file);
    const settings = parseObjectText(text);
    // Keep a copy of a damaged file for the player.
    if (text !== undefined && !settings) await changes.setAside(file, '.bak');
    const { loadlist } = settings ?? DEFAULTS;
    const others = (Array.isArray(loadlist) ? loadlist : []).filter(
      (source) => !isRecord(source) || source.name !== SOURCE,
    );
    const sources = [skinSource(skinServerBaseUrl), ...others];
    const changed = { ...(settings ?? DEFAULTS), loadlist: sources };
    await changes.write(file, `${JSON.stringify(changed, null, 2)}\n`);
  }
}
