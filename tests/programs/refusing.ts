import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { join } from 'node:path';
import { app } from 'electron';

// Kez, on a disk that refuses to read its files, or with KEZ_TEST_REFUSES=write, to change them.
const CALLS = {
  read: ['readFile', 'readFileSync', 'open', 'openSync'],
  write: ['writeFile', 'writeFileSync', 'rename', 'renameSync', 'appendFile'],
};
const refused = process.env.KEZ_TEST_REFUSES === 'write' ? 'write' : 'read';
const root = join(app.getPath('appData'), 'Kez Dev');
const isOurs = (path: unknown) =>
  String(path).startsWith(root) && !/Browser|Singleton|secret\.key|\.probe/.test(String(path));

for (const module of [fs, fs.promises] as Record<string, unknown>[]) {
  for (const name of CALLS[refused]) {
    const call = module[name] as (...args: unknown[]) => unknown;
    if (!call) continue;
    module[name] = (...args: unknown[]) => {
      if (!isOurs(args[0])) return call(...args);
      const code = refused === 'read' ? 'EACCES' : 'EROFS';
      const error = Object.assign(new Error(`${code}: refused, ${name} '${args[0]}'`), { code });
      if (module === fs) throw error;
      return Promise.reject(error);
    };
  }
}
syncBuiltinESMExports();
await import('../../src/main/app/index');
