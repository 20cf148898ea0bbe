import { nativeTheme } from 'electron';
import type { UserConfig } from '#shared/config';

/** Makes what the system draws, frames, menus and dialogs, as dark or light as the page. */
export function applyTheme({ theme_mode }: UserConfig): void {
  const isLight = theme_mode !== 'midnight' && theme_mode !== 'system';
  nativeTheme.themeSource = isLight ? 'light' : theme_mode === 'midnight' ? 'dark' : 'system';
}
