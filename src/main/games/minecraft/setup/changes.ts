import { mkdir, readFile, rm, rmdir } from 'node:fs/promises';
import { dirname, join, parse } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../../../service/log';
import { renameWithRetry } from '../../../storage/durable';
import { pathExists } from '../../machine';
import { writeGameFile } from '../../writeGameFile';

/** Changes to a game's files that can be undone. */
export class GameChanges {
  private readonly undoSteps: (() => Promise<unknown>)[] = [];

  async write(path: string, content: string | Uint8Array): Promise<void> {
    await this.makeFolder(dirname(path));
    const previous = await readFile(path).catch((error) => {
      if (codeOf(error) === 'ENOENT') return null;
      throw error;
    });
    this.undoSteps.push(() =>
      previous ? writeGameFile(path, previous) : rm(path, { force: true }),
    );
    await writeGameFile(path, content);
  }

  /** Renames a file to `path` + `suffix`, or to a similar name that is free. */
  async setAside(path: string, suffix: string): Promise<void> {
    const { dir, name, ext } = parse(path);
    let target = path + suffix;
    for (let n = 2; await pathExists(target); n++) {
      target = join(dir, `${name}-${n}${ext}${suffix}`);
    }
    await renameWithRetry(path, target);
    this.undoSteps.push(() => renameWithRetry(target, path));
  }

  /** Undoes all changes. Never rejects: if one fails, it still undoes the others. */
  async undoAll(): Promise<void> {
    for (const step of this.undoSteps.splice(0).reverse()) {
      await step().catch((error) =>
        logger.warn(`wizard: a change to a game can't be taken back (${codeOf(error)})`),
      );
    }
  }

  private async makeFolder(folder: string): Promise<void> {
    const first = await mkdir(folder, { recursive: true });
    if (!first) return;
    this.undoSteps.push(async () => {
      for (let dir = folder; dir.length >= first.length; dir = dirname(dir)) await rmdir(dir);
    });
  }
}

/** Undoes all changes if `work` fails. */
export async function allOrNothing<T>(work: (changes: GameChanges) => Promise<T>): Promise<T> {
  const changes = new GameChanges();
  try {
    return await work(changes);
  } catch (error) {
    await changes.undoAll();
    throw error;
  }
}
