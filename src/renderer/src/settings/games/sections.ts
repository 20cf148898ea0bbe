import type { ComponentType } from 'react';
import type { Message } from '#shared/i18n/message';

interface GameSettingsSection {
  game: string;
  title: Message;
  /** Its rows. */
  Section: ComponentType;
}

/** What can be set about each game, in the order of the tabs. */
export const GAME_SETTINGS_SECTIONS: readonly GameSettingsSection[] = [];
