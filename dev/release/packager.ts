import { execFile } from 'node:child_process';
import { writeFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { UI_LANGUAGES } from '#shared/i18n/languages';
import { installPackages } from '../packages.mjs';
import { ELECTRON_VERSION } from './electron';
import { ENGLISH_REASONS, layReasons } from './macReasons';
import { isPublic } from './settings';
import type { Target } from './target';

const ROOT = join(import.meta.dirname, '../..');
const FOLDER = join(import.meta.dirname, 'packager');
/** Finds what is installed there. */
export const packager = createRequire(join(FOLDER, 'package.json'));

export const installPackager = () => installPackages('dev/release/packager');

interface Parts {
  target: Target;
  /** The folder with Electron's archives. */
  electron: string;
  /** The folder with what the program's archive holds. */
  program: string;
  /** The folder with what lies beside the archive. */
  resources: string;
  /** The folder with what lies beside the program itself, if anything does. */
  beside?: string;
  /** The folder with `icon.ico` and `icon.icns`. */
  icons: string;
  output: string;
}

/** Puts the program into Electron's own archive for a system. */
export async function packElectron(parts: Parts): Promise<void> {
  const { target, electron, program, resources, beside, icons, output } = parts;
  const isMac = target.platform === 'darwin';
  const isOnMac = process.platform === 'darwin';
  const reasons = `${output}-reasons`;
  if (isMac) await layReasons(reasons);
  const config = {
    appId: 'com.kez.app',
    productName: 'Kez',
    copyright: 'Kez',
    electronVersion: ELECTRON_VERSION,
    electronDist: electron,
    afterExtract: join(FOLDER, 'removeStarter.cjs'),
    directories: { output, buildResources: join(ROOT, 'build') },
    npmRebuild: false,
    // Without the region, so that its neighbours stay too.
    electronLanguages: UI_LANGUAGES.map((language) => language.split('-')[0]),
    publish: null,
    // What Windows and macOS load by themselves can't come from the archive.
    asarUnpack: ['**/*.{node,dll,dylib}'],
    extraResources: [resources, ...(isMac ? [reasons] : [])].map((from) => ({ from, to: '.' })),
    extraFiles: beside && [{ from: beside, to: '.' }],
    // The program runs only its own archive, which Electron checks at each start, and nobody can
    // borrow it to run other code with the rights that its user gave it.
    electronFuses: {
      runAsNode: false,
      enableNodeOptionsEnvironmentVariable: false,
      enableNodeCliInspectArguments: false,
      enableCookieEncryption: true,
      enableEmbeddedAsarIntegrityValidation: true,
      onlyLoadAppFromAsar: true,
      // No page comes from a file.
      grantFileProtocolExtraPrivileges: false,
      resetAdHocDarwinSignature: isMac && isOnMac,
    },
    artifactName: `Kez-\${version}-mac-\${arch}.\${ext}`,
    win: { target: 'dir', icon: join(icons, 'icon.ico'), signExecutable: false },
    mac: {
      // Only a Mac makes the other kind, and signs.
      target: isOnMac ? ['zip', 'dmg'] : ['zip'],
      icon: join(icons, 'icon.icns'),
      category: 'public.app-category.entertainment',
      hardenedRuntime: true,
      // macOS updates only signed copies.
      forceCodeSigning: isPublic(),
      extendInfo: ENGLISH_REASONS,
    },
  };
  const file = `${output}.json`;
  await writeFile(file, JSON.stringify(config));
  const system = isMac ? '--mac' : '--win';
  const args = [system, `--${target.arch}`, '--projectDir', program, '--config', file];
  const cli = packager.resolve('electron-builder/cli.js');
  await promisify(execFile)(process.execPath, [cli, ...args]).catch(
    async ({ stdout, stderr }: { stdout: string; stderr: string }) => {
      const log = `${output}.log`;
      await writeFile(log, stdout + stderr);
      const [, reason = 'electron-builder gave no reason'] =
        /⨯ (.*?)(?: {2}\w+=|$)/m.exec(stdout + stderr) ?? [];
      throw new Error(`The program can't be packed: ${reason}\n${log} tells more.`);
    },
  );
}
