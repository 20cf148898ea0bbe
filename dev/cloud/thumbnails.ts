import { Hono } from 'hono';
import type { Accounts } from './accounts';

const WIDTH = 360;

/** Makes the small pictures for the list of shared companions. */
export function thumbnailRoutes(accounts: Accounts): Hono {
  const { state } = accounts;
  const app = new Hono();
  app.post('/portraits/v1/:id/thumb', async (c) => {
    const owner = accounts.user(c.req.header('authorization'))?.id;
    const name = `portraits/${owner}/${c.req.param('id')}`;
    const portrait = state.files[`${name}.png`];
    if (!portrait) return c.json({ state: 'skipped', reason: 'no_portrait' });
    // Imported here, because few runs need it.
    const { default: sharp } = await import('sharp');
    const small = await sharp(Buffer.from(portrait.base64, 'base64'))
      .resize({ width: WIDTH })
      .webp()
      .toBuffer();
    state.files[`${name}.thumb.webp`] = {
      type: 'image/webp',
      cacheControl: 'max-age=604800',
      base64: small.toString('base64'),
    };
    return c.json({ state: 'ready' });
  });
  return app;
}
