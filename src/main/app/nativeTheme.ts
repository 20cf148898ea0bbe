import { nativeTheme } from 'electron';
import type { UserConfig } from '#shared/config';
import { THEMES } from '#shared/themes';

/** Matches the system's frames, menus and dialogs to the light or dark theme. */
export function applyTheme({ theme_mode }: UserConfig): void {
  nativeTheme.themeSource = theme_mode === 'system' ? 'system' : THEMES[theme_mode];
}
