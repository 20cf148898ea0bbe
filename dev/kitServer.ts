import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { createServer, type InlineConfig, type Plugin } from 'vite';
import { live2dCore } from './live2dCore';
import { type SampleAvatar, sampleLive2D, sampleRig } from './sampleAvatars';

const SAMPLES = { live2d: sampleLive2D, rig: sampleRig };

/** Draws the kit's avatars when a page first requests them. */
function sampleAvatars(): Plugin {
  const drawn: Record<string, Promise<SampleAvatar>> = {};
  return {
    name: 'sample-avatars',
    configureServer({ middlewares }) {
      for (const [name, draw] of Object.entries(SAMPLES)) {
        middlewares.use(`/avatars/${name}`, async (_request, response) => {
          drawn[name] ??= draw();
          const { manifest, files } = await drawn[name];
          const sent = files.map(({ path, bytes }) => [
            path,
            Buffer.from(bytes).toString('base64'),
          ]);
          response.end(JSON.stringify({ manifest, files: sent }));
        });
      }
    },
  };
}

/** Serves the pages of `dev/kit`, or only one of them. They update when sources change. */
export async function serveKit(
  options: Pick<InlineConfig, 'cacheDir' | 'logLevel'> = {},
  page = '*.html',
) {
  const server = await createServer({
    configFile: false,
    ...options,
    root: join(import.meta.dirname, 'kit'),
    publicDir: join(import.meta.dirname, '../src/renderer/public'),
    plugins: [react(), live2dCore(), sampleAvatars()],
    resolve: { alias: { '#shared': join(import.meta.dirname, '../src/shared') } },
    // Packed at the start: if it were found later, the page would reload.
    optimizeDeps: { entries: page, include: ['mediabunny'] },
    server: { host: '127.0.0.1', fs: { allow: [join(import.meta.dirname, '..')] } },
  });
  await server.listen();
  return server;
}
