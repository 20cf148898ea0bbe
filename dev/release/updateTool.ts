import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { buildGo } from '../go';
import type { Release } from './feed';
import { packager } from './packager';

const SOURCE = join(import.meta.dirname, '../../native/update');

/**
 * Compiles the update tool for this machine, or for Windows. It accepts only what the key has
 * signed.
 */
export const compileUpdateTool = (publicKey: string, forWindows?: boolean): Promise<Uint8Array> =>
  buildGo(SOURCE, { publicKey }, forWindows);

/** Writes the tool as a release needs it. */
export async function buildUpdateTool(
  file: string,
  { version, key }: Release,
  icons: string,
): Promise<void> {
  const tool = await compileUpdateTool(key.public, true);
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, describe(tool, version, await readFile(join(icons, 'icon.ico'))));
}

/** Gives a Windows program its icon, and the details that the system shows. */
function describe(program: Uint8Array, version: string, ico: Uint8Array): Uint8Array {
  const { NtExecutable, NtExecutableResource, Data, Resource } = packager('resedit');
  const language = { lang: 1033, codepage: 1200 };
  const file = NtExecutable.from(program);
  const resources = NtExecutableResource.from(file);
  const icons = Data.IconFile.from(ico).icons.map(({ data }: { data: unknown }) => data);
  Resource.IconGroupEntry.replaceIconsForResource(resources.entries, 1, language.lang, icons);
  const about = Resource.VersionInfo.createEmpty();
  const numbers = version.split(/[.-]/, 3).map(Number);
  about.setFileVersion(...numbers, 0, language.lang);
  about.setProductVersion(...numbers, 0, language.lang);
  about.setStringValues(language, {
    CompanyName: 'Kez',
    FileDescription: 'Kez',
    ProductName: 'Kez',
    ProductVersion: version,
  });
  about.outputToResourceEntries(resources.entries);
  resources.outputResource(file);
  return Buffer.from(file.generate());
}
