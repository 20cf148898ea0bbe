import type { Menu as ElectronMenu, MenuItemConstructorOptions } from 'electron';
import { named } from './lacking';

/** No menu is drawn here: without a display it is printed, and on one Chromium's own serves. */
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
