import { nativeTheme } from 'electron';
import type { UserConfig } from '#shared/config';
import { THEMES } from '#shared/themes';

/** Makes what the system draws, frames, menus and dialogs, as dark or light as the page. */
export function applyTheme({ theme_mode }: UserConfig): void {
  nativeTheme.themeSource = theme_mode === 'system' ? 'system' : THEMES[theme_mode];
}
