import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { setTimeout as sleep } from 'node:timers/promises';

// Kez, on a disk that takes six seconds to save the user's name in the settings.
const { rename } = fs.promises;
fs.promises.rename = async (from, to) => {
  if (String(to).endsWith('config.json') && fs.readFileSync(from, 'utf8').includes('Ada')) {
    await sleep(6000);
  }
  await rename(from, to);
};
syncBuiltinESMExports();
await import('../../src/main/app/index');
