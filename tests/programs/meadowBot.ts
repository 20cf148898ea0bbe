import { stampLogs } from '../../src/bot/link/log';
import { Program, parentPort } from '../../src/bot/link/program';
import { play } from '../../src/bot/play';
import { Meadow } from '../../src/bot/testMeadow';

// The bot as it is, but whatever game it plays, its companion finds herself on a meadow.
stampLogs();
const program = new Program(parentPort());
// The program of these tests notices ten times as fast that a bot hangs.
setInterval(() => program.send({ type: 'alive' }), 500);
await play(program, async () => new Meadow().join);
