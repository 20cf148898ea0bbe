import { mkdir, readFile, rm, rmdir } from 'node:fs/promises';
import { dirname, join, parse } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../../../service/log';
import { renameWithRetry } from '../../../storage/durable';
import { pathExists } from '../../machine';
import { writeGameFile } from '../../writeGameFile';

/** Changes to the files of a game that can be taken back. */
export class GameChanges {
  private readonly undo: (() => Promise<unknown>)[] = [];

  async write(path: string, content: string | Uint8Array): Promise<void> {
    await this.makeFolder(dirname(path));
    const old = await readFile(path).catch((error) => {
      if (codeOf(error) === 'ENOENT') return null;
      throw error;
    });
    this.undo.push(() => (old ? writeGameFile(path, old) : rm(path, { force: true })));
    await writeGameFile(path, content);
  }

  /** Keeps a file beside its place, under a name that no other file has. */
  async setAside(path: string, suffix: string): Promise<void> {
    const { dir, name, ext } = parse(path);
    let target = path + suffix;
    for (let n = 2; await pathExists(target); n++) {
      target = join(dir, `${name}-${n}${ext}${suffix}`);
    }
    await renameWithRetry(path, target);
    this.undo.push(() => renameWithRetry(target, path));
  }

  /** Never rejects: it takes back the others even if one change has to stay. */
  async takeBack(): Promise<void> {
    for (const step of this.undo.splice(0).reverse()) {
      await step().catch((error) =>
        logger.warn(`wizard: a change to a game can't be taken back (${codeOf(error)})`),
      );
    }
  }

  private async makeFolder(folder: string): Promise<void> {
    const first = await mkdir(folder, { recursive: true });
    if (!first) return;
    this.undo.push(async () => {
      for (let made = folder; made.length >= first.length; made = dirname(made)) await rmdir(made);
    });
  }
}

/** Makes all of the changes or, if one fails, none. */
export async function allOrNothing<T>(work: (changes: GameChanges) => Promise<T>): Promise<T> {
  const changes = new GameChanges();
  try {
    return await work(changes);
  } catch (error) {
    await changes.takeBack();
    throw error;
  }
}
