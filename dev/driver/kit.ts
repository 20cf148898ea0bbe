import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { serveKit } from '../kitServer';

/** The pages of the kit, for one test. */
export async function startKit() {
  // Another that starts beside it would replace the libraries that both have packed.
  const packed = await mkdtemp(join(tmpdir(), 'kez-kit-'));
  const server = await serveKit(packed);
  return {
    url: server.resolvedUrls?.local[0] ?? '',
    async close(): Promise<void> {
      await server.close();
      await rm(packed, { recursive: true, force: true });
    },
  };
}
