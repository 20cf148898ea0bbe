import { copyFile, mkdtemp, readdir, rm, symlink } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { build } from '../build';

declare module 'vitest' {
  interface ProvidedContext {
    /** The folder that the program under test is installed in. */
    program: string;
  }
}

const root = join(import.meta.dirname, '../..');

/** Builds the program into a folder of its own, which holds what an installed one finds. */
export async function install(variants?: string[]): Promise<string> {
  // A space and an umlaut, as in many people's paths.
  const folder = await mkdtemp(join(tmpdir(), 'Käz program '));
  try {
    await build('browser', join(folder, 'dist'), variants);
    await copyFile(join(root, 'package.json'), join(folder, 'package.json'));
    for (const name of ['node_modules', 'build', 'resources', 'packs']) {
      // Windows lets everybody make junctions, but not links.
      await symlink(join(root, name), join(folder, name), 'junction');
    }
    return folder;
  } catch (error) {
    await rm(folder, { recursive: true });
    throw error;
  }
}

/** Installs the program, with the variants that tests bring, once for all of a run. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const variants = await readdir(join(root, 'tests/programs'));
  // What people get: "test" would build the pages with React's checks for developers.
  const { NODE_ENV } = process.env;
  process.env.NODE_ENV = 'production';
  const folder = await install(variants.map((file) => `tests/programs/${file}`));
  process.env.NODE_ENV = NODE_ENV;
  project.provide('program', folder);
  return () => rm(folder, { recursive: true });
}
