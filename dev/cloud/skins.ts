import { Hono } from 'hono';
import type { Accounts } from './accounts';
import { recognise } from './faces';

/** Plays the service that shows somebody from all sides, for the portraits that were drawn here. */
export function skinRoutes(accounts: Accounts): Hono {
  const app = new Hono();
  app.post('/generate/skin', async (c) => {
    if (!accounts.session(c.req.header('authorization'))) {
      return c.json({ error: 'Sign in first.' }, 401);
    }
    const { character_png_base64 } = await c.req.json<{ character_png_base64: string }>();
    const sitter = await recognise(accounts.state, Buffer.from(character_png_base64, 'base64'));
    if (!sitter) return c.json({ error: 'Nobody is known by this picture.' }, 422);
    // Only here, since few runs of this cloud draw anybody.
    const [{ atlasOf }, { drawInBlocks }, { lookOf }] = await Promise.all([
      import('mosaicer'),
      import('../../art/people/skin'),
      import('../../art/people/lookOf'),
    ]);
    const { description, seed } = sitter;
    // An atlas has room for broad arms, and whoever wants slim ones takes less of them.
    const atlas = await atlasOf(drawInBlocks(lookOf(description, seed), 'classic'));
    return c.json({ png_base64: atlas.toString('base64') });
  });
  return app;
}
