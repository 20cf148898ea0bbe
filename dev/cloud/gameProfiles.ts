import { Hono } from 'hono';
import type { Accounts } from './accounts';
import { errorBody } from './messages';

const TABLE = 'character_game_profiles';

/** How companions are set up for games. The first setup counts for all users. */
export function gameProfileRoutes(accounts: Accounts): Hono {
  const { tables } = accounts.state;
  const app = new Hono();
  app.post('/games/profile', async (c) => {
    if (!accounts.session(c.req.header('authorization'))) {
      return c.json(errorBody(401, 'Sign in first.'), 401);
    }
    const { characterId: character_id, game, kind, version, source, data } = await c.req.json();
    tables[TABLE] ??= [];
    const rows = tables[TABLE];
    const first = rows.find(
      (row) => row.character_id === character_id && row.game === game && row.kind === kind,
    );
    const profile = first ?? { character_id, game, kind, version, source, data };
    if (!first) rows.push(profile);
    return c.json({ ok: true, won: !first, profile });
  });
  return app;
}
