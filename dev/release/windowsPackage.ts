import { promisify } from 'node:util';
import { type AsyncZippable, zip } from 'fflate';

/** The program's files by their paths in its folder. */
export type ProgramFiles = Readonly<Record<string, Uint8Array>>;

/**
 * Packs a program's folder in the format of Velopack's library and the update tool. The setup
 * program shows `picture` while it works.
 */
export async function packForWindows(
  files: ProgramFiles,
  version: string,
  picture?: Uint8Array,
): Promise<Uint8Array> {
  const manifest = Buffer.from(`<?xml version="1.0" encoding="utf-8"?>
<package xmlns="http://schemas.microsoft.com/packaging/2010/07/nuspec.xsd">
  <metadata>
    <id>Kez</id>
    <title>Kez</title>
    <description>Kez</description>
    <authors>Kez</authors>
    <version>${version}</version>
    <channel>${version.includes('-') ? 'beta' : 'win'}</channel>
    <mainExe>Kez.exe</mainExe>
    <os>win</os>
    <rid>win-x64</rid>
  </metadata>
</package>
`);
  const content: AsyncZippable = { 'Kez.nuspec': manifest, 'lib/app/sq.version': manifest };
  if (picture) content['setup.png'] = picture;
  for (const [path, data] of Object.entries(files)) content[`lib/app/${path}`] = data;
  return promisify<AsyncZippable, { mtime: string }, Uint8Array>(zip)(content, {
    mtime: '2026-01-01',
  });
}
