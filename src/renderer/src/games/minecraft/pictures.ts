import type { Character } from '#shared/character';
import { MINECRAFT_PICTURE } from '#shared/pages';
import { effectiveMcUsername } from '#shared/playerNames';

/**
 * Returns the address of a companion's skin. The hash changes it with the skin, and tells
 * companions with the same name apart.
 */
export const skinAddress = ({
  skin,
  ...companion
}: Pick<Character, 'skin' | 'name' | 'username'>): string =>
  `/${MINECRAFT_PICTURE}/skins/${encodeURIComponent(effectiveMcUsername(companion))}.png?sha=${skin.png_sha256 ?? 'none'}`;

const VERSION = /\d{1,2}\.\d{1,3}(?:\.\d{1,3})?/;

/** Returns the address of an item's icon for a version of the game. */
export const mcItemIconUrl = (versionName: string, item: string): string =>
  `/${MINECRAFT_PICTURE}/mcassets/${VERSION.exec(versionName)?.[0] ?? 'latest'}/item/${encodeURIComponent(item)}.png`;
