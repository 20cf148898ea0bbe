import { existsSync, readFileSync, watchFile } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { ALIVE_EVERY_MS } from '#shared/games/botMessages';
import type { WorldState } from '#shared/ipc/games/bots';
import { registerGameModule } from '../../src/main/games/modules';
import { testGame } from '../../src/main/games/testGame';

// Kez, with a farm in Stardew Valley that companions can join while `farm.json` exists. The file
// says what their bots do.
const farm = join(homedir(), 'farm.json');
const getWorldState = (): WorldState => ({
  game: 'stardew',
  kind: existsSync(farm) ? 'open' : 'closed',
});
registerGameModule(
  testGame(
    {},
    {
      watcher: {
        start({ onUpdate }) {
          const report = () => onUpdate(getWorldState());
          watchFile(farm, { interval: 100, persistent: false }, report);
          // The farm may have opened before the program started to watch.
          report();
        },
        checkNow: async () => getWorldState(),
        stop() {},
      },
      getWorldState,
      getJoinTarget: () =>
        existsSync(farm)
          ? { label: 'Acorn Farm', script: JSON.parse(readFileSync(farm, 'utf8')) }
          : null,
    },
  ),
);

// Notices a hanging bot ten times as fast, but only on a farm that makes bots hang.
const hangs = () => existsSync(farm) && readFileSync(farm, 'utf8').includes('"hang"');
const { setInterval } = globalThis;
const fasterInterval = (run: () => void, ms?: number) =>
  setInterval(run, ms === ALIVE_EVERY_MS && hangs() ? ms / 10 : ms);
globalThis.setInterval = Object.assign(fasterInterval, setInterval);
await import('../../src/main/app/index');
