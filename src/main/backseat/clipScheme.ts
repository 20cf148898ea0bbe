import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type CustomScheme, protocol } from 'electron';
import { paths } from '../profile/paths';

const CLIP = /^\/([\w-]+)\/([\w-]+\.webm)$/;

export const CLIP_SCHEME: CustomScheme = {
  scheme: 'kez-clip',
  privileges: { standard: true, secure: true, stream: true },
};

/** Answers "kez-clip://local/CHARACTER/NAME.webm" with a video that she kept of a share. */
export function registerClipProtocol(): void {
  protocol.handle(CLIP_SCHEME.scheme, ({ url }) => serveClip(url));
}

async function serveClip(url: string): Promise<Response> {
  const [, characterId, file] = CLIP.exec(new URL(url).pathname) ?? [];
  if (!characterId || !file) return new Response('bad request', { status: 400 });
  try {
    const video = await readFile(join(paths.clipsDir(), characterId, file));
    return new Response(new Uint8Array(video), { headers: { 'Content-Type': 'video/webm' } });
  } catch {
    return new Response('not found', { status: 404 });
  }
}
