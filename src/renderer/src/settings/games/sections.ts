import type { ComponentType } from 'react';
import { isAvailable } from '#shared/games/catalogue';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import type { Message } from '#shared/i18n/message';
import { DstSection } from './DstSection';
import { MinecraftSection } from './MinecraftSection';
import { StardewSection } from './StardewSection';

interface GameSettingsSection {
  game: GameId;
  title: Message;
  /** The rows of the section. */
  Section: ComponentType;
}

const ALL: readonly GameSettingsSection[] = [
  { game: 'minecraft', title: GAME_NAMES.minecraft, Section: MinecraftSection },
  { game: 'dontstarve', title: GAME_NAMES.dontstarve, Section: DstSection },
  { game: 'stardew', title: GAME_NAMES.stardew, Section: StardewSection },
];

/** The settings of each available game, in the order of the tabs. */
export const GAME_SETTINGS_SECTIONS = ALL.filter(({ game }) => isAvailable(game));
