import type { UserConfig } from '#shared/config';

export const THEME_NAMES = ['midnight', 'ice', 'acorn', 'mint'] as const;
type ThemeName = (typeof THEME_NAMES)[number];
export type ThemeMode = UserConfig['theme_mode'];
type Scheme = 'dark' | 'light';

const LAST_MODE = 'kez.theme';

const prefersDark = () => matchMedia('(prefers-color-scheme: dark)');

const themeScheme = (name: ThemeName): Scheme => (name === 'midnight' ? 'dark' : 'light');

/** The theme that a mode stands for at this moment. */
export function resolveMode(mode: ThemeMode): ThemeName {
  if (mode !== 'system') return mode;
  return systemScheme() === 'dark' ? 'midnight' : 'ice';
}

export function applyTheme(mode: ThemeMode): void {
  const name = resolveMode(mode);
  const { dataset } = document.documentElement;
  dataset.theme = name;
  dataset.scheme = themeScheme(name);
}

/** The scheme that the system asks for. */
export const systemScheme = (): Scheme => (prefersDark().matches ? 'dark' : 'light');

export function subscribeSystemTheme(listener: (scheme: Scheme) => void): () => void {
  const query = prefersDark();
  const relay = () => listener(systemScheme());
  query.addEventListener('change', relay);
  return () => query.removeEventListener('change', relay);
}

/** The theme that the page showed last, for the moment before the configuration has been read. */
export const lastMode = (): ThemeMode =>
  (localStorage.getItem(LAST_MODE) as ThemeMode | null) ?? 'system';

export const rememberMode = (mode: ThemeMode) => localStorage.setItem(LAST_MODE, mode);
