import { Hono } from 'hono';

/** Only tests use these routes. */
export const ROBLOX_PATH = '/roblox';

const GAMES = [
  { universeId: 11, name: '[🌋 UPD] Ember Island', playerCount: 48_210 },
  { universeId: 12, name: 'Obby of Clouds ☁️', playerCount: 12_904 },
  { universeId: 13, name: 'Lantern Town RP', playerCount: 9120 },
  { universeId: 14, name: 'Snail Grand Prix', playerCount: 871 },
];

const listed = GAMES.map((game) => ({ ...game, contentType: 'Game' }));

/** A stand-in for the services that list Roblox games, all at one address. */
export function robloxRoutes(): Hono {
  const app = new Hono().basePath(ROBLOX_PATH);
  app.get('/explore-api/v1/get-sorts', (c) =>
    c.json({ sorts: [{ sortId: 'top-playing-now', games: listed }] }),
  );
  app.get('/search-api/omni-search', (c) => {
    const sought = c.req.query('searchQuery')?.toLowerCase() ?? '';
    const contents = listed.filter(({ name }) => name.toLowerCase().includes(sought));
    return c.json({ searchResults: [{ contentGroupType: 'Game', contents }] });
  });
  app.get('/universes/v1/places/:place/universe', (c) =>
    c.json({ universeId: Number(c.req.param('place')) }),
  );
  app.get('/v1/games', (c) => {
    const ids = c.req.query('universeIds')?.split(',').map(Number) ?? [];
    const data = GAMES.filter(({ universeId }) => ids.includes(universeId));
    return c.json({
      data: data.map(({ universeId, name, playerCount }) => ({
        id: universeId,
        name,
        playing: playerCount,
        description: `${name}, a small game to try things with.`,
      })),
    });
  });
  return app;
}
