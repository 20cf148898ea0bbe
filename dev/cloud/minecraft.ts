import { createHash } from 'node:crypto';
import { strToU8, zipSync } from 'fflate';
import { Hono } from 'hono';

/** Only tests use these routes: `npm start` sets up the developer's real Minecraft. */
export const MINECRAFT_PATH = '/minecraft';

const LOADER_VERSION = '0.17.3';
const SKIN_MOD_VERSION = '14.24';

/** Makes a jar with these files, but without a playable game. */
export const makeJar = (files: Record<string, Uint8Array | object> = {}) =>
  zipSync(
    Object.fromEntries(
      Object.entries({ 'META-INF/MANIFEST.MF': new Uint8Array(), ...files }).map(
        ([name, content]) => [
          name,
          content instanceof Uint8Array ? content : strToU8(JSON.stringify(content)),
        ],
      ),
    ),
    { mtime: '2026-01-01' },
  );

const JAR = makeJar();
const SKIN_MOD = makeJar({
  'fabric.mod.json': { id: 'customskinloader', depends: { minecraft: '>=1.14' } },
});
const digestOf = (algorithm: string, jar = JAR) => createHash(algorithm).update(jar).digest('hex');

/** A stand-in for the servers of Fabric, and for those that offer the skin mod. */
export function minecraftRoutes(): Hono {
  const app = new Hono().basePath(MINECRAFT_PATH);
  for (const number of ['', '2', '3']) {
    const versions = `/meta${number}/v2/versions`;
    app.get(`${versions}/loader/:mc`, (c) =>
      c.json([
        { loader: { version: '0.18.0', stable: false } },
        { loader: { version: LOADER_VERSION, stable: true } },
      ]),
    );
    app.get(`${versions}/loader/:mc/:loader/profile/json`, (c) => {
      const { mc, loader } = c.req.param();
      return c.json({
        id: `fabric-loader-${loader}-${mc}`,
        inheritsFrom: mc,
        type: 'release',
        mainClass: 'net.fabricmc.loader.impl.launch.knot.KnotClient',
        arguments: { game: [], jvm: [] },
        libraries: [
          { name: 'org.ow2.asm:asm:9.9', sha1: digestOf('sha1') },
          { name: `net.fabricmc:fabric-loader:${loader}` },
        ],
      });
    });
    app.get(`${versions}/installer`, (c) => c.json([{ version: '1.1.0', stable: true }]));
    app.get(`/maven${number}/:path{.+}`, (c) => {
      const algorithm = /\.jar\.(sha\d+)$/.exec(c.req.path)?.[1];
      return algorithm ? c.text(digestOf(algorithm)) : new Response(JAR);
    });
  }
  app.get('/v2/project/customskinloader/version', (c) => {
    const file = {
      url: new URL(`${MINECRAFT_PATH}/skin-mod.jar`, c.req.url).href,
      filename: 'mod.jar',
      primary: true,
      hashes: { sha512: digestOf('sha512', SKIN_MOD) },
    };
    // The versions that tests need.
    const game_versions = ['1.20.1', '1.21.4', '1.21.11', '26.1'];
    return c.json(
      ['15.0.1', SKIN_MOD_VERSION].map((version_number) => ({
        version_number,
        loaders: ['fabric', 'forge'],
        game_versions,
        files: [file],
      })),
    );
  });
  app.get('/skin-mod.jar', () => new Response(SKIN_MOD));
  return app;
}
