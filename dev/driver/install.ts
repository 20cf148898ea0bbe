import { copyFile, mkdtemp, readdir, rm, symlink } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { build } from '../build';

declare module 'vitest' {
  interface ProvidedContext {
    /** The folder in which the tested program is installed. */
    program: string;
  }
}

const root = join(import.meta.dirname, '../..');

/** Builds the program into a new folder, with everything that an installed program has. */
export async function install(variants?: string[]): Promise<string> {
  // Many users have a space or an umlaut in their paths.
  const folder = await mkdtemp(join(tmpdir(), 'Käz program '));
  try {
    await build('browser', join(folder, 'dist'), variants);
    await copyFile(join(root, 'package.json'), join(folder, 'package.json'));
    for (const name of ['node_modules', 'build', 'resources', 'packs']) {
      // On Windows, everybody may create junctions, but not links.
      await symlink(join(root, name), join(folder, name), 'junction');
    }
    return folder;
  } catch (error) {
    await rm(folder, { recursive: true });
    throw error;
  }
}

/** Installs the program once for all projects, with all variants in `tests/programs`. */
export default async function setup({
  vitest,
}: TestProject): Promise<(() => Promise<void>) | undefined> {
  if (vitest.getProvidedContext().program) return undefined;
  const variants = await readdir(join(root, 'tests/programs'));
  // Build for production: in "test" mode, pages would contain React's checks for developers.
  const { NODE_ENV } = process.env;
  process.env.NODE_ENV = 'production';
  const folder = await install(variants.map((file) => `tests/programs/${file}`));
  process.env.NODE_ENV = NODE_ENV;
  vitest.provide('program', folder);
  return () => rm(folder, { recursive: true });
}
