import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type CustomScheme, protocol } from 'electron';
import { paths } from '../profile/paths';

const CLIP = /^\/([\w-]+)\/([\w-]+\.webm)$/;
const RANGE = /^bytes=(\d+)-(\d*)$/;

export const CLIP_SCHEME: CustomScheme = {
  scheme: 'kez-clip',
  privileges: { standard: true, secure: true, stream: true },
};

/** Serves "kez-clip://local/CHARACTER/NAME.webm", a clip that a companion saved during a share. */
export function registerClipProtocol(): void {
  protocol.handle(CLIP_SCHEME.scheme, serveClip);
}

export async function serveClip({ url, headers }: Request): Promise<Response> {
  const [, characterId, file] = CLIP.exec(new URL(url).pathname) ?? [];
  if (!characterId || !file) return new Response('bad request', { status: 400 });
  try {
    const video = await readFile(join(paths.clipsDir(), characterId, file));
    return respondWithRange(new Uint8Array(video), headers.get('range') ?? '');
  } catch {
    return new Response('not found', { status: 404 });
  }
}

/** Returns exactly the requested range: with custom schemes, players don't check what they get. */
function respondWithRange(video: Uint8Array<ArrayBuffer>, range: string): Response {
  const { length } = video;
  const [, from, to] = RANGE.exec(range) ?? [];
  const part = video.subarray(Number(from ?? 0), to ? Number(to) + 1 : length);
  const headers: Record<string, string> = {
    'Content-Type': 'video/webm',
    'Content-Length': `${part.length}`,
    'Accept-Ranges': 'bytes',
  };
  if (!from) return new Response(part, { headers });
  if (part.length === 0) {
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${length}` } });
  }
  headers['Content-Range'] = `bytes ${from}-${Number(from) + part.length - 1}/${length}`;
  return new Response(part, { status: 206, headers });
}
