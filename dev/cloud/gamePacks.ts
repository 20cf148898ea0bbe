import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { Hono } from 'hono';
import { PACKS_FOLDER } from '../makePack';
import { MIRROR_PATH } from './speechPacks';

/** Serves the game packs that `npm run packs` has built. */
export const gamePackRoutes = () =>
  new Hono().get(`${MIRROR_PATH}/updates/:channel/:file`, async (c) => {
    const path = join(PACKS_FOLDER, basename(c.req.param('file')));
    const file = await readFile(path).catch(() => null);
    return file ? new Response(file) : c.notFound();
  });
