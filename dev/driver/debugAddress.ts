import { readFile } from 'node:fs/promises';
import { setTimeout as sleep } from 'node:timers/promises';

/**
 * Returns the DevTools address of the browser shell, once the shell has written it into the file.
 */
export async function debugAddress(file: string, signal?: AbortSignal): Promise<string> {
  for (;;) {
    const address = await readFile(file, 'utf8').catch(() => '');
    if (address) return address.trim();
    await sleep(20, undefined, { signal });
  }
}
