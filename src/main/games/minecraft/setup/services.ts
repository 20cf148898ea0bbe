import { readUpTo } from '../../../service/readUpTo';
import { timeLimit } from '../../../service/timeLimit';
import { USER_AGENT } from '../userAgent';

/** One server in place of all of these, as tests bring it. */
const standIn = () => process.env.KEZ_MINECRAFT_SERVICES;

/** Fabric's own servers, which hold the same: facts about versions, and the files themselves. */
export function fabricMirrors(): { meta: string; maven: string }[] {
  const own = standIn();
  return ['', '2', '3'].map((number) => ({
    meta: own ? `${own}/meta${number}/` : `https://meta${number}.fabricmc.net/`,
    maven: own ? `${own}/maven${number}/` : `https://maven${number}.fabricmc.net/`,
  }));
}

/** Where the skin mod's releases are listed. */
export const modrinthUrl = () => standIn() ?? 'https://api.modrinth.com';
export const codeHostUrl = () => standIn() ?? 'https://api.github.com';

export const headers = { 'user-agent': USER_AGENT };

/** Far more than any of them has. */
const JAR_MAX_BYTES = 64 * 1024 * 1024;

interface Options {
  ms: number;
  signal: AbortSignal;
  /** Throws for one that isn't the right one. */
  check?: (jar: Buffer) => void;
}

/** A jar from the web; rejects unless it comes whole and in time. */
export async function fetchJar(url: string, { ms, signal, check }: Options): Promise<Buffer> {
  const { host } = new URL(url);
  const both = AbortSignal.any([signal, timeLimit(ms)]);
  const response = await fetch(url, { headers, signal: both });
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
