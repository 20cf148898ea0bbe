/** The window's themes, and the scheme of the system's menus and frames with each. */
export const THEMES = {
  midnight: 'dark',
  ice: 'light',
  acorn: 'light',
  mint: 'light',
} as const;

export type ThemeName = keyof typeof THEMES;
export type Scheme = 'dark' | 'light';

export const THEME_NAMES = Object.keys(THEMES) as ThemeName[];

/** The theme for each scheme of the system. */
export const SYSTEM_THEMES: Readonly<Record<Scheme, ThemeName>> = {
  dark: 'midnight',
  light: 'ice',
};
