import { createHash } from 'node:crypto';
import { zipSync } from 'fflate';
import { Hono } from 'hono';
import type { Accounts } from './accounts';
import { avatarFile, avatarsOf, cardFile } from './avatars';
import type { Sitter, State } from './state';
import { portraitOf, sitterOf } from './world';

const PRINT = { width: 12, height: 16 };
/** The largest difference between two fingerprints of one portrait, for each colour value. */
const MAX_DIFFERENCE = 6;

async function printOf(picture: Uint8Array): Promise<Buffer> {
  // Imported here, because few runs need it.
  const { default: sharp } = await import('sharp');
  return sharp(picture)
    .removeAlpha()
    .resize({ ...PRINT, fit: 'fill' })
    .raw()
    .toBuffer();
}

/** Remembers whom a portrait shows, so that a face pack of them can be drawn later. */
export async function rememberSitter(state: State, picture: Buffer, sitter: Sitter) {
  state.drawnPortraits.push({ ...sitter, print: (await printOf(picture)).toString('base64') });
}

/** Returns whom a portrait shows, if it was drawn here. */
export async function recognise(state: State, picture: Uint8Array): Promise<Sitter | undefined> {
  const seen = await printOf(picture);
  return state.drawnPortraits.findLast(({ print }) => {
    const known = Buffer.from(print, 'base64');
    const apart = seen.reduce((sum, value, i) => sum + Math.abs(value - (known[i] ?? 0)), 0);
    return apart / seen.length < MAX_DIFFERENCE;
  });
}

interface Portrait {
  bytes: Uint8Array;
  sitter: () => Promise<Sitter | undefined>;
}

interface Work {
  portrait_hash: string;
  state: 'running' | 'ready' | 'no_pack' | 'failed';
  sha256?: string;
}

/** A stand-in for the service that makes animated faces, for portraits that were drawn here. */
export function faceRoutes(accounts: Accounts): Hono {
  const app = new Hono();
  const { state } = accounts;
  const works = new Map<string, Work>();
  const packs = new Map<string, Uint8Array>();
  let drawing: Promise<unknown> = Promise.resolve();

  async function findPortrait(id: string, avatarId?: string): Promise<Portrait | undefined> {
    const row = state.tables.characters?.find((each) => each.id === id);
    if (!row) return undefined;
    const avatar = avatarsOf(state, row).find((each) => each.id === avatarId);
    if (avatar?.source === 'upload') {
      const bytes = await avatarFile(state, row, avatar);
      const { style } = avatar;
      const sitter = async () =>
        style ? { ...(await sitterOf(row)), style } : recognise(state, bytes);
      return { bytes, sitter };
    }
    const name = cardFile(row);
    const stored = state.files[name];
    if (stored) {
      const bytes = Buffer.from(stored.base64, 'base64');
      return { bytes, sitter: () => recognise(state, bytes) };
    }
    const drawn = await portraitOf(state, name);
    return drawn && { bytes: drawn.bytes, sitter: () => sitterOf(row) };
  }

  async function make(work: Work, portrait: Portrait, name: string): Promise<void> {
    try {
      const sitter = await portrait.sitter();
      if (!sitter) {
        work.state = 'no_pack';
        return;
      }
      const pack = await drawPack(sitter, name);
      work.sha256 = createHash('sha256').update(pack).digest('hex');
      packs.set(work.sha256, pack);
      work.state = 'ready';
    } catch (error) {
      work.state = 'failed';
      console.error(error);
    }
  }

  const answer = ({ state, portrait_hash, sha256 }: Work, url: string) => ({
    state,
    portrait_hash,
    ...(sha256 && { pack: { sha256, url: new URL(`/anima/packs/${sha256}.zip`, url).href } }),
  });

  app.use('/anima/v1/*', async (c, next) => {
    if (accounts.session(c.req.header('authorization'))) return next();
    return c.json({ error: 'Sign in first.' }, 401);
  });

  app.post('/anima/v1/request', async (c) => {
    const { character_id: id, avatar_id } = await c.req.json<Record<string, string>>();
    const portrait = await findPortrait(id ?? '', avatar_id);
    if (!portrait) return c.json({ state: 'unavailable', reason: 'no_portrait' });
    const portrait_hash = createHash('sha256').update(portrait.bytes).digest('hex');
    const key = `${id} ${avatar_id}`;
    const known = works.get(key);
    if (known?.portrait_hash === portrait_hash && known.state !== 'failed') {
      return c.json({ ...answer(known, c.req.url), created: false });
    }
    const work: Work = { portrait_hash, state: 'running' };
    works.set(key, work);
    // Draw one after another: each keeps the whole machine busy for some seconds.
    drawing = drawing.then(() => make(work, portrait, id ?? ''));
    return c.json({ ...answer(work, c.req.url), created: true });
  });

  app.get('/anima/v1/status/:id', (c) => {
    const work = works.get(`${c.req.param('id')} ${c.req.query('avatar_id')}`);
    return c.json(work ? answer(work, c.req.url) : { state: 'none' });
  });

  app.get('/anima/packs/:file', (c) => {
    const pack = packs.get(c.req.param('file').replace('.zip', ''));
    return pack ? c.body(new Uint8Array(pack), 200) : c.notFound();
  });

  return app;
}

/** Draws a person's face pack, always the same for the same person. */
async function drawPack({ description, seed, style }: Sitter, name: string): Promise<Uint8Array> {
  const [{ drawFacepack }, { personFor }] = await Promise.all([
    import('../../art/people/facepack'),
    import('../../art/people/personFor'),
  ]);
  const files = await drawFacepack(personFor(description, seed), name, style);
  return zipSync(Object.fromEntries(files), { level: 0, mtime: new Date(2000, 0, 1) });
}
