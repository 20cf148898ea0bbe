import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';

/**
 * What may go into the program and its game packs. Libraries under the LGPL stay files of their own,
 * and what is under the MPL stays as its makers wrote it.
 */
const ALLOWED = new Set([
  '0BSD',
  'Apache-2.0',
  'BlueOak-1.0.0',
  'BSD',
  'BSD-2-Clause',
  'BSD-3-Clause',
  'CC0-1.0',
  'ISC',
  'LGPL-3.0-or-later',
  'MIT',
  'MPL-2.0',
  'OFL-1.1',
  'Python-2.0',
  'Unlicense',
]);

interface Package {
  version: string;
  license?: string;
  dev?: true;
  link?: true;
}

/** Whether we may hand on what stands under a licence, as "(MIT OR GPL-3.0) AND ISC" names it. */
export const mayShip = (licence = ''): boolean =>
  licence
    .split(' AND ')
    .every((part) => part.split(' OR ').some((name) => ALLOWED.has(name.replace(/[()]/g, ''))));

/**
 * The licences of all that a folder's packages bring into a release, with their texts. Fails if one
 * of them forbids that, and for a package that names none.
 */
export async function licencesOf(folder: string): Promise<string> {
  const lock = await readFile(join(folder, 'package-lock.json'), 'utf8');
  const packages = Object.entries(JSON.parse(lock).packages as Record<string, Package>).filter(
    ([path, { dev, link }]) => path.includes('node_modules/') && !dev && !link,
  );
  const refused = packages.filter(([, { license }]) => !mayShip(license));
  if (refused.length > 0) {
    const names = refused.map(([path, { license }]) => `${path} (${license ?? 'no licence'})`);
    throw new Error(`These packages may not be shipped: ${names.join(', ')}`);
  }
  const texts = packages.map(async ([path, { version, license }]) => {
    const name = path.slice(path.lastIndexOf('node_modules/') + 'node_modules/'.length);
    return `${name} ${version}\n${license}\n\n${await textIn(join(folder, path))}`;
  });
  return (await Promise.all(texts)).join(`\n${'-'.repeat(80)}\n`);
}

/** Other systems' packages aren't installed here; each has a sister that is. */
async function textIn(folder: string): Promise<string> {
  const files = await readdir(folder).catch(() => []);
  const named = files.filter((file) => /^(licen[cs]e|notice|copying)/i.test(file));
  return (await Promise.all(named.map((file) => readFile(join(folder, file), 'utf8')))).join('\n');
}
