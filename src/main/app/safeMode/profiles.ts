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

/** Returns the scopes of all profiles that have settings. */
function listConfigScopes(): string[] {
  if (!existsSync(paths.profilesDir())) return [];
  return readdirSync(paths.profilesDir())
    .filter((name) => name === SCOPE_LOCAL || SCOPE_UUID_RE.test(name))
    .filter((scope) => existsSync(configPathOf(scope)))
    .sort();
}

/** Resets the settings of all profiles. Returns whether all succeeded. */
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

/** Older settings may have "dark" and "light". */
const PAGE_THEMES: Readonly<Record<string, PageTheme>> = {
  ...THEMES,
  dark: 'dark',
  light: 'light',
};

/** Returns the settings of the last used profile, or `{}` if they can't be read. */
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

/** Returns whether the last used profile has a light or a dark theme. */
export const readPageTheme = (): PageTheme =>
  PAGE_THEMES[String(readLatestSettings().theme_mode)] ?? 'system';
