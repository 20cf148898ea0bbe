import { stampLogs } from '../../src/bot/link/log';
import { Program, parentPort } from '../../src/bot/link/program';
import { play } from '../../src/bot/play';
import { Meadow } from '../../src/bot/testMeadow';

// The real bot, but every game is a meadow.
stampLogs();
const program = new Program(parentPort());
await play(program, async () => new Meadow().join);
