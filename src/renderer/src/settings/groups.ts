import type { ComponentType } from 'react';
import { AboutGroup } from './AboutGroup';
import { AccountGroup } from './AccountGroup';
import { AiGroup } from './AiGroup';
import { AppearanceGroup } from './AppearanceGroup';
import { DangerGroup } from './DangerGroup';
import { GamesGroup } from './games/GamesGroup';
import { LanguageGroup } from './LanguageGroup';
import { ProfileGroup } from './ProfileGroup';
import { ThemeGroup } from './ThemeGroup';

/** The settings from top to bottom. A component without applicable rows renders nothing. */
export const GROUPS: readonly ComponentType[] = [
  ProfileGroup,
  AccountGroup,
  AiGroup,
  GamesGroup,
  LanguageGroup,
  ThemeGroup,
  AppearanceGroup,
  AboutGroup,
  DangerGroup,
];
