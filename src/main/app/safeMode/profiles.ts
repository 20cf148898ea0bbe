import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { THEMES } from '#shared/themes';
import { configPathOf } from '../../config/copies';
import { resetConfigKeepingIdentity } from '../../config/store';
import { paths } from '../../profile/paths';
import { SCOPE_LOCAL, SCOPE_UUID_RE } from '../../profile/scope';
import { errorName, logger } from '../../service/log';
import type { PageTheme } from './page';

/** The profiles on this device that have settings. */
function listConfigScopes(): string[] {
  if (!existsSync(paths.profilesDir())) return [];
  return readdirSync(paths.profilesDir())
    .filter((name) => name === SCOPE_LOCAL || SCOPE_UUID_RE.test(name))
    .filter((scope) => existsSync(configPathOf(scope)))
    .sort();
}

/** Gives every profile its default settings again; whether all of them have them now. */
export async function resetSettingsEverywhere(): Promise<boolean> {
  const scopes = listConfigScopes();
  let reset = 0;
  for (const scope of scopes) {
    try {
      await resetConfigKeepingIdentity({ scope });
      reset++;
    } catch (error) {
      const reason = codeOf(error) ?? errorName(error);
      logger.warn(`safe mode: settings reset failed for one profile (${reason})`);
    }
  }
  logger.info(`safe mode: settings reset in ${reset} of ${scopes.length} profile(s)`);
  return reset === scopes.length;
}

/** "dark" and "light" are themes of older settings. */
const PAGE_THEMES: Readonly<Record<string, PageTheme>> = {
  ...THEMES,
  dark: 'dark',
  light: 'light',
};

/** The settings of the last used profile; none where they can't be read. */
export function readLatestSettings(): Record<string, unknown> {
  try {
    const [latest] = listConfigScopes()
      .map(configPathOf)
      .map((path) => ({ path, time: statSync(path).mtimeMs }))
      .sort((a, b) => b.time - a.time);
    return (latest && parseObjectText(readFileSync(latest.path, 'utf8'))) ?? {};
  } catch {
    return {};
  }
}

/** The shade that the last used profile is drawn in. */
export const readPageTheme = (): PageTheme =>
  PAGE_THEMES[String(readLatestSettings().theme_mode)] ?? 'system';
