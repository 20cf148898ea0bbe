import type { MenuItemConstructorOptions } from 'electron';
import { named } from './lacking';

let applicationMenu: Menu | null = null;

/** Menus are kept as the program makes them, but there is no menu bar to show them. */
export class Menu {
  constructor(readonly items: MenuItemConstructorOptions[] = []) {}

  static buildFromTemplate = (items: MenuItemConstructorOptions[]): Menu => new Menu(items);
  static getApplicationMenu = (): Menu | null => applicationMenu;
  static setApplicationMenu = (menu: Menu | null): void => {
    applicationMenu = menu;
  };
}

named('Menu', Menu.prototype);
