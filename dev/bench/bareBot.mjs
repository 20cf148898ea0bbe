import { createRequire } from 'node:module';
import { join } from 'node:path';

// Joins the world at this port, and stays where it is.
const pack = createRequire(join(import.meta.dirname, '../../packs/minecraft/package.json'));
pack('mineflayer').createBot({
  host: '127.0.0.1',
  port: Number(process.argv[2]),
  username: 'Bare',
});
