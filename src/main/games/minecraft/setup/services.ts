import { readUpTo } from '../../../service/readUpTo';
import { timeLimit } from '../../../service/timeLimit';
import { USER_AGENT } from '../userAgent';

/** Tests use one server in place of all services. */
const testServer = () => process.env.KEZ_MINECRAFT_SERVICES;

/**
 * Fabric's servers, which all have the same content: `meta` describes versions, `maven` has the
 * files.
 */
export function fabricMirrors(): { meta: string; maven: string }[] {
  const server = testServer();
  return ['', '2', '3'].map((number) => ({
    meta: server ? `${server}/meta${number}/` : `https://meta${number}.fabricmc.net/`,
    maven: server ? `${server}/maven${number}/` : `https://maven${number}.fabricmc.net/`,
  }));
}

/** The services that list the skin mod's releases. */
export const modrinthUrl = () => testServer() ?? 'https://api.modrinth.com';
export const codeHostUrl = () => testServer() ?? 'https://api.github.com';

export const headers = { 'user-agent': USER_AGENT };

/** Far more than any of these jars has. */
const JAR_MAX_BYTES = 64 * 1024 * 1024;

interface Options {
  ms: number;
  signal: AbortSignal;
  /** Throws if the jar is the wrong one. */
  check?: (jar: Buffer) => void;
}

/** Downloads a jar. Rejects if it is incomplete or late. */
export async function fetchJar(url: string, { ms, signal, check }: Options): Promise<Buffer> {
  const { host } = new URL(url);
  const anySignal = AbortSignal.any([signal, timeLimit(ms)]);
  const response = await fetch(url, { headers, signal: anySignal });
  if (!response.ok) {
    void response.body?.cancel();
    throw new Error(`${host} responded ${response.status}`);
  }
  const jar = await readUpTo(response.body ?? [], JAR_MAX_BYTES);
  if (!jar || !isJar(jar)) throw new Error(`${host} sent no jar`);
  check?.(jar);
  return jar;
}

export const isJar = (bytes: Uint8Array) =>
  Buffer.from(bytes.subarray(0, 4)).toString('latin1') === 'PK\x03\x04';
