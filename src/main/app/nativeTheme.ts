import { nativeTheme } from 'electron';
import { loadConfig } from '../config/store';

/** Makes what the system draws, frames, menus and dialogs, as dark or light as the page. */
export async function followTheme(): Promise<void> {
  const { theme_mode } = await loadConfig();
  const isLight = theme_mode !== 'midnight' && theme_mode !== 'system';
  nativeTheme.themeSource = isLight ? 'light' : theme_mode === 'midnight' ? 'dark' : 'system';
}
