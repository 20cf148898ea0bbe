/*
 * Holds sample installs in which `ready` and `lunar` copy `vanilla` and override a few fields, so
 * a change to `vanilla` reaches them too.
 */
import type { McInstall } from '#shared/minecraft/installs';

/** The official launcher, not set up yet. */
export const vanilla: McInstall = {
  id: 'vanilla-1',
  kind: 'vanilla',
  label: 'Minecraft Launcher',
  path: '/games/minecraft',
  mc_version: null,
  loader: null,
  loader_version: null,
  kez_ready_versions: [],
  csl_installed: false,
  csl_version: null,
  kez_enabled: false,
  compatibility: 'full',
};

/**
 * `csl_installed` stays false here, as in `vanilla`.
 */
export const ready: McInstall = { ...vanilla, kez_enabled: true, kez_ready_versions: ['1.21.4'] };

export const lunar: McInstall = {
  ...vanilla,
  id: 'lunar-1',
  kind: 'lunar',
  label: 'Lunar Client',
  compatibility: 'limited',
};
