import type { GameId } from '#shared/games/names';
import type { Program } from './program';

const LOOK_MS = 1000;

/** Sends what `look` returns while the player watches, but only changes. */
export function showDashboard(program: Program, game: GameId, look: () => object): void {
  let watching: NodeJS.Timeout | undefined;
  let shown = '';
  const show = () => {
    const seen = look();
    const text = JSON.stringify(seen);
    if (text === shown) return;
    shown = text;
    program.send({ type: 'dashboard', snapshot: { game, ts: Date.now(), ...seen } });
  };
  program.listen({
    'dashboard-watch': ({ active }) => {
      clearInterval(watching);
      shown = '';
      if (!active) return;
      watching = setInterval(show, LOOK_MS);
      show();
    },
  });
}
