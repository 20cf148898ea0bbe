import { Menu, type MenuItemConstructorOptions, type WebContents } from 'electron';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import { MENU_COPY, WINDOWS_MENU_COPY } from '#shared/i18n/mainTexts';
import { loadConfig } from '../config/store';

type Item = MenuItemConstructorOptions;
type Role = Exclude<keyof typeof MENU_COPY.en, 'edit' | 'window'>;

const SEPARATOR: Item = { type: 'separator' };

async function menuTexts() {
  const config = await loadConfig().catch(() => null);
  const language = normalizeUiLanguage(config?.ui_language);
  const isMac = process.platform === 'darwin';
  return { ...MENU_COPY[language], ...(!isMac && WINDOWS_MENU_COPY[language]) };
}

/** Adds a context menu to a page, since the shell has none. */
export function offerContextMenu(page: WebContents): void {
  page.on('context-menu', async (_event, clicked) => {
    const { editFlags, isEditable, selectionText, dictionarySuggestions } = clicked;
    const labels = await menuTexts();
    const item = (role: Role, enabled: boolean): Item => ({ role, label: labels[role], enabled });
    const spellings = dictionarySuggestions.map((word) => ({
      label: word,
      click: () => page.replaceMisspelling(word),
    }));
    const items = isEditable
      ? [
          ...spellings,
          ...(spellings.length > 0 ? [SEPARATOR] : []),
          item('cut', editFlags.canCut),
          item('copy', editFlags.canCopy),
          item('paste', editFlags.canPaste),
          SEPARATOR,
          item('selectAll', true),
        ]
      : selectionText.trim()
        ? [item('copy', true)]
        : [];
    if (items.length > 0 && !page.isDestroyed()) Menu.buildFromTemplate(items).popup();
  });
}

/** On a Mac, the shortcuts for copying, pasting and quitting need a menu bar. */
export async function setMacMenu(): Promise<void> {
  if (process.platform !== 'darwin') return;
  const labels = await menuTexts();
  const items = (...roles: (Role | '-')[]): Item[] =>
    roles.map((role) => (role === '-' ? SEPARATOR : { role, label: labels[role] }));
  const menus: Item[] = [
    {
      label: 'Kez',
      submenu: items('about', '-', 'hide', 'hideOthers', 'unhide', '-', 'quit'),
    },
    {
      label: labels.edit,
      submenu: items('undo', 'redo', '-', 'cut', 'copy', 'paste', 'selectAll'),
    },
    {
      label: labels.window,
      role: 'window',
      submenu: items('close', 'minimize', 'zoom', '-', 'front'),
    },
  ];
  Menu.setApplicationMenu(Menu.buildFromTemplate(menus));
}
