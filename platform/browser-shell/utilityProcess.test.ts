import { once } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { utilityProcess } from './main';

test('a utility process answers on its port, and gets early messages too', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'browser-shell-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const script = join(folder, 'echo.mjs');
  writeFileSync(
    script,
    `await new Promise((resolve) => setTimeout(resolve, 100));
     process.parentPort.on('message', ({ data }) => {
       if (data === 'end') process.exit(3);
       process.parentPort.postMessage([data, process.argv[2]]);
     });`,
  );
  const child = utilityProcess.fork(script, ['argument']);
  child.postMessage(new Uint8Array([1]));
  expect((await once(child, 'message'))[0]).toEqual([new Uint8Array([1]), 'argument']);
  child.postMessage('end');
  expect((await once(child, 'exit'))[0]).toBe(3);
});
