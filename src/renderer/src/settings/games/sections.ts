import type { ComponentType } from 'react';
import { isAvailable } from '#shared/games/catalogue';
import { type Message, msg } from '#shared/i18n/message';
import { MinecraftSection } from './MinecraftSection';

interface GameSettingsSection {
  game: string;
  title: Message;
  /** Its rows. */
  Section: ComponentType;
}

const ALL: readonly GameSettingsSection[] = [
  { game: 'minecraft', title: msg('Minecraft'), Section: MinecraftSection },
];

/** What can be set about each game, in the order of the tabs. */
export const GAME_SETTINGS_SECTIONS = ALL.filter(({ game }) => isAvailable(game));
