import type { Menu as ElectronMenu, MenuItemConstructorOptions } from 'electron';
import { named } from './lacking';

/**
 * Menus aren't drawn: without a display they are printed, and on one, Chromium's own menu is used.
 */
export const Menu = named('Menu', {
  buildFromTemplate: (items: MenuItemConstructorOptions[]) =>
    named('Menu', {
      popup: () => {
        const labels = items.filter(({ type }) => type !== 'separator').map(({ label }) => label);
        console.log(`[desktop] menu ${JSON.stringify(labels)}`);
      },
    }) as unknown as ElectronMenu,
  setApplicationMenu: () => {},
} satisfies Partial<typeof ElectronMenu>);
