import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { createServer } from 'vite';

/** Serves the pages of `dev/kit`, which follow changes to the sources. */
export async function serveKit() {
  const server = await createServer({
    configFile: false,
    root: join(import.meta.dirname, 'kit'),
    publicDir: join(import.meta.dirname, '../src/renderer/public'),
    plugins: [react()],
    resolve: { alias: { '#shared': join(import.meta.dirname, '../src/shared') } },
    server: { host: '127.0.0.1', fs: { allow: [join(import.meta.dirname, '..')] } },
  });
  await server.listen();
  return server;
}
