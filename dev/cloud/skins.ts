import { Hono } from 'hono';
import type { Accounts } from './accounts';
import { recognise } from './faces';

/**
 * A stand-in for the service that shows a person from all sides, for portraits that were drawn
 * here.
 */
export function skinRoutes(accounts: Accounts): Hono {
  const app = new Hono();
  app.post('/generate/skin', async (c) => {
    if (!accounts.session(c.req.header('authorization'))) {
      return c.json({ error: 'Sign in first.' }, 401);
    }
    const { character_png_base64 } = await c.req.json<{ character_png_base64: string }>();
    const sitter = await recognise(accounts.state, Buffer.from(character_png_base64, 'base64'));
    if (!sitter) return c.json({ error: 'Nobody is known by this picture.' }, 422);
    // Imported here, because few runs need it.
    const [{ atlasOf }, { drawInBlocks }, { personFor }] = await Promise.all([
      import('mosaicer'),
      import('../../art/people/skin'),
      import('../../art/people/personFor'),
    ]);
    const { description, seed } = sitter;
    // The atlas always has wide arms. The program uses only part of them for slim ones.
    const atlas = await atlasOf(drawInBlocks(personFor(description, seed), 'classic'));
    return c.json({ png_base64: atlas.toString('base64') });
  });
  return app;
}
