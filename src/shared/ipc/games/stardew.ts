import type {
  StardewChooseFolderResult,
  StardewGameRunning,
  StardewInstallProgress,
  StardewInstallState,
  StardewLaunchResult,
} from '../../stardew/install';
import { ask, push } from '../entry';

export const stardew = {
  installState: ask<StardewInstallState>(),
  install: ask<StardewInstallState>(),
  launch: ask<StardewLaunchResult>(),
  chooseFolder: ask<StardewChooseFolderResult>(),
  gameRunning: ask<StardewGameRunning>(),
  installProgress: push<StardewInstallProgress>(),
};
