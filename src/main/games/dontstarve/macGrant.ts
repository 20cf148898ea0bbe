import { cp, mkdtemp, readFile, realpath, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { BrowserWindow, dialog, type WebContents } from 'electron';
import type { DstInstallStep } from '#shared/dontstarve/install';
import { joinSentences, type UiLanguage } from '#shared/i18n/languages';
import { hasNewerHelper, isHelperCurrent, MOD_ID, readModSettings, writeHelper } from './helper';
import { rewriteModSettings } from './modSettings';

// macOS lets Kez change another program only after the user has chosen its folder in a dialog. If
// that isn't enough, the Finder copies the files.

const FINDER_MS = 310_000;

interface Copy {
  message: string;
  hint: string;
  button: string;
}

/** The texts of the system's dialog, which the page can't translate. */
const GRANT_COPY: Readonly<Record<UiLanguage, Copy>> = {
  en: {
    message:
      "macOS needs your OK once. Click Install helper to let Kez add its helper to Don't Starve Together.",
    hint: 'That was a different folder. Click Install helper while the "mods" folder is open.',
    button: 'Install helper',
  },
  zh: {
    message: 'macOS 需要你确认一次。点击“安装助手”，Kez 就能把助手添加到《饥荒联机版》。',
    hint: '刚才选的是别的文件夹。请在打开“mods”文件夹时点击“安装助手”。',
    button: '安装助手',
  },
  ja: {
    message:
      "macOSで一度だけ許可が必要です。「補助MODをインストール」をクリックすると、KezがDon't Starve Togetherに補助MODを追加できます。",
    hint: '別のフォルダーが選ばれました。「mods」フォルダーが開いている状態で「補助MODをインストール」をクリックしてください。',
    button: '補助MODをインストール',
  },
  ru: {
    message:
      "macOS один раз спросит твоё разрешение. Нажми «Установить мод», чтобы Kez добавил вспомогательный мод в Don't Starve Together.",
    hint: 'Это была другая папка. Нажми «Установить мод», когда открыта папка «mods».',
    button: 'Установить мод',
  },
  es: {
    message:
      "macOS necesita tu permiso una vez. Haz clic en Instalar complemento para que Kez añada su complemento a Don't Starve Together.",
    hint: 'Esa era otra carpeta. Haz clic en Instalar complemento mientras esté abierta la carpeta «mods».',
    button: 'Instalar complemento',
  },
  'pt-BR': {
    message:
      "O macOS precisa do seu OK uma vez. Clique em Instalar ajudante para o Kez adicionar o ajudante dele ao Don't Starve Together.",
    hint: 'Essa era outra pasta. Clique em Instalar ajudante com a pasta "mods" aberta.',
    button: 'Instalar ajudante',
  },
  it: {
    message:
      "macOS ha bisogno del tuo OK una volta. Clicca su Installa assistente perché Kez possa aggiungere il suo assistente a Don't Starve Together.",
    hint: 'Era un’altra cartella. Clicca su Installa assistente mentre è aperta la cartella «mods».',
    button: 'Installa assistente',
  },
};

const SCRIPT = [
  'on run argv',
  'set dest to (POSIX file (item 1 of argv)) as alias',
  'set srcs to {}',
  'repeat with i from 2 to count of argv',
  'set end of srcs to ((POSIX file (item i of argv)) as alias)',
  'end repeat',
  'with timeout of 300 seconds',
  'tell application "Finder" to duplicate srcs to dest with replacing',
  'end timeout',
  'end run',
];

export interface Grant {
  /** Returns the folder that the user chose, or `null` if they cancelled. */
  pickFolder(start: string, isSecondTry: boolean): Promise<string | null>;
  duplicate(sources: readonly string[], folder: string): Promise<void>;
}

export const createMacGrant = (page: WebContents, language: UiLanguage): Grant => ({
  async pickFolder(defaultPath, isSecondTry) {
    const { message, hint, button } = GRANT_COPY[language];
    const options: Electron.OpenDialogOptions = {
      defaultPath,
      properties: ['openDirectory', 'treatPackageAsDirectory', 'createDirectory'],
      buttonLabel: button,
      message: isSecondTry ? joinSentences(language, hint, message) : message,
    };
    const window = BrowserWindow.fromWebContents(page);
    const { canceled, filePaths } = await (window
      ? dialog.showOpenDialog(window, options)
      : dialog.showOpenDialog(options));
    return canceled ? null : (filePaths[0] ?? null);
  },
  async duplicate(sources, folder) {
    const lines = SCRIPT.flatMap((line) => ['-e', line]);
    const { execa } = await import('execa');
    await execa('/usr/bin/osascript', [...lines, folder, ...sources], { timeout: FINDER_MS });
  },
});

export const isPermissionRefusal = (error: unknown, platform: NodeJS.Platform): boolean => {
  const { code, message = '' } = error as NodeJS.ErrnoException;
  return platform === 'darwin' && (code === 'EPERM' || /operation not permitted/i.test(message));
};

const comparableForm = async (path: string) =>
  (await realpath(path).catch(() => path)).replace(/\/+$/, '').normalize('NFC').toLowerCase();

/** Installs the helper after the user's consent. Returns `false` without it. */
export async function installWithGrant(
  source: string,
  modsDir: string,
  grant: Grant,
  onStep: (step: DstInstallStep) => void,
): Promise<boolean> {
  const accepted = [await comparableForm(modsDir), await comparableForm(dirname(dirname(modsDir)))];
  for (const isSecondTry of [false, true]) {
    onStep('asking');
    const chosen = await grant.pickFolder(modsDir, isSecondTry);
    if (chosen === null) return false;
    if (!accepted.includes(await comparableForm(chosen))) continue;
    try {
      await writeHelper(source, modsDir, onStep);
      return true;
    } catch (error) {
      if (!isPermissionRefusal(error, 'darwin')) throw error;
      break;
    }
  }
  onStep('finder');
  return copyWithFinder(source, modsDir, grant);
}

async function copyWithFinder(source: string, modsDir: string, grant: Grant): Promise<boolean> {
  const staging = await mkdtemp(join(tmpdir(), 'kez-dst-'));
  try {
    const sources: string[] = [];
    const isCopied = !(await hasNewerHelper(source, modsDir));
    if (isCopied) {
      const helper = join(staging, MOD_ID);
      await cp(source, helper, { recursive: true });
      sources.push(helper);
    }
    const settings = await readModSettings(modsDir);
    // `isAsked`, because this dialog only follows a request for the helper.
    const next = rewriteModSettings(settings, { isAsked: true });
    if (next !== settings) {
      const changed = join(staging, 'modsettings.lua');
      await writeFile(changed, next, 'latin1');
      sources.push(changed);
    }
    await grant.duplicate(sources, modsDir);
    const installedInfo = await readFile(join(modsDir, MOD_ID, 'modinfo.lua'), 'utf8');
    const isComplete = installedInfo === (await readFile(join(source, 'modinfo.lua'), 'utf8'));
    return (isComplete || !isCopied) && (await isHelperCurrent(source, modsDir));
  } catch {
    return false;
  } finally {
    await rm(staging, { recursive: true, force: true }).catch(() => {});
  }
}
