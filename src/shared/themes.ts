/** The window's themes, each with the scheme that the system's menus and frames take with it. */
export const THEMES = {
  midnight: 'dark',
  ice: 'light',
  acorn: 'light',
  mint: 'light',
} as const;

export type ThemeName = keyof typeof THEMES;
export type Scheme = 'dark' | 'light';

export const THEME_NAMES = Object.keys(THEMES) as ThemeName[];

/** The theme for each scheme that the system may ask for. */
export const SYSTEM_THEMES: Readonly<Record<Scheme, ThemeName>> = {
  dark: 'midnight',
  light: 'ice',
};
