import type { UserConfig } from '#shared/config';

export const THEME_NAMES = ['midnight', 'ice', 'acorn', 'mint'] as const;
export type ThemeName = (typeof THEME_NAMES)[number];
export type ThemeMode = UserConfig['theme_mode'];
export type Scheme = 'dark' | 'light';

const prefersDark = () => matchMedia('(prefers-color-scheme: dark)');

export const themeScheme = (name: ThemeName): Scheme => (name === 'midnight' ? 'dark' : 'light');

export function resolveMode(mode: ThemeMode): ThemeName {
  if (mode !== 'system') return mode;
  return prefersDark().matches ? 'midnight' : 'ice';
}

export function applyTheme(mode: ThemeMode): void {
  const name = resolveMode(mode);
  const { dataset } = document.documentElement;
  dataset.theme = name;
  dataset.scheme = themeScheme(name);
}

/** The scheme that the page shows now. */
export const resolvedScheme = (): Scheme =>
  document.documentElement.dataset.scheme === 'dark' ? 'dark' : 'light';

export function subscribeSystemTheme(listener: (scheme: Scheme) => void): () => void {
  const query = prefersDark();
  const relay = () => listener(query.matches ? 'dark' : 'light');
  query.addEventListener('change', relay);
  return () => query.removeEventListener('change', relay);
}
