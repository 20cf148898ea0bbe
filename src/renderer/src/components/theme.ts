import type { UserConfig } from '#shared/config';
import { type Scheme, SYSTEM_THEMES, THEMES, type ThemeName } from '#shared/themes';

export type ThemeMode = UserConfig['theme_mode'];

const LAST_MODE = 'kez.theme';

const prefersDark = () => matchMedia('(prefers-color-scheme: dark)');

/** Returns the theme that a mode currently stands for. */
export const resolveMode = (mode: ThemeMode): ThemeName =>
  mode === 'system' ? SYSTEM_THEMES[systemScheme()] : mode;

export function applyTheme(mode: ThemeMode): void {
  const name = resolveMode(mode);
  const { dataset } = document.documentElement;
  dataset.theme = name;
  dataset.scheme = THEMES[name];
}

/** Returns the system's colour scheme. */
export const systemScheme = (): Scheme => (prefersDark().matches ? 'dark' : 'light');

export function subscribeSystemTheme(listener: (scheme: Scheme) => void): () => void {
  const query = prefersDark();
  const relay = () => listener(systemScheme());
  query.addEventListener('change', relay);
  return () => query.removeEventListener('change', relay);
}

/** Returns the theme that the page showed last, for use until the configuration is read. */
export const lastMode = (): ThemeMode =>
  (localStorage.getItem(LAST_MODE) as ThemeMode | null) ?? 'system';

export const rememberMode = (mode: ThemeMode) => localStorage.setItem(LAST_MODE, mode);
