import type { Character } from '#shared/character';
import { MINECRAFT_PICTURE } from '#shared/pages';
import { effectiveMcUsername } from '#shared/playerNames';

/** Where a companion's skin is. The address changes with the skin, and tells it from a namesake's. */
export const skinAddress = ({
  skin,
  ...companion
}: Pick<Character, 'skin' | 'name' | 'username'>): string =>
  `/${MINECRAFT_PICTURE}/skins/${encodeURIComponent(effectiveMcUsername(companion))}.png?sha=${skin.png_sha256 ?? 'none'}`;

const VERSION = /\d{1,2}\.\d{1,3}(?:\.\d{1,3})?/;

/** An item as the world's version of the game draws it; `versionName` is what the world calls it. */
export const mcItemIconUrl = (versionName: string, item: string): string =>
  `/${MINECRAFT_PICTURE}/mcassets/${VERSION.exec(versionName)?.[0] ?? 'latest'}/item/${encodeURIComponent(item)}.png`;
