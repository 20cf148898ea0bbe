import { execFile } from 'node:child_process';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { Hono } from 'hono';
import { SPEECH_PACK_IDS, SPEECH_PACKS, type SpeechPackId } from '#shared/voice/packs';
import { bzip2, tar, tarEntry } from './archive';
import { chinesePack, englishPack, kokoroPack, recogniserPack } from './speechModels';

/** The path of the download host for packs. */
export const MIRROR_PATH = '/mirror';
export const RELEASES_PATH = '/releases';

const MODELS = {
  'tts-en': englishPack,
  'tts-kokoro': kokoroPack,
  'tts-zh': chinesePack,
  'stt-sensevoice': recogniserPack,
};
const ESPEAK = 'espeak-ng-data/';
const ESPEAK_FILES = [
  'phontab',
  'phonindex',
  'phondata',
  'intonations',
  'en_dict',
  'lang/gmw/en-US',
];
const ZEROS = new Uint8Array(1 << 20);

const archives = new Map<SpeechPackId, Promise<Uint8Array>>();

/** Serves speech packs with tiny models, in archives as large as the real ones. */
export function speechPackRoutes(): Hono {
  const app = new Hono();
  for (const path of [`${MIRROR_PATH}/speech/:asset`, `${RELEASES_PATH}/:release/:asset`]) {
    app.get(path, async (c) => {
      const id = SPEECH_PACK_IDS.find((id) => SPEECH_PACKS[id].asset === c.req.param('asset'));
      if (!id) return c.notFound();
      const archive = archives.get(id) ?? makeArchive(id);
      archives.set(id, archive);
      return new Response(padded(await archive, SPEECH_PACKS[id].archiveBytes));
    });
  }
  return app;
}

async function makeArchive(id: SpeechPackId): Promise<Uint8Array> {
  const { dirName, requiredFiles } = SPEECH_PACKS[id];
  const files: Record<string, string | Uint8Array> = MODELS[id]();
  const needed = requiredFiles.filter((name) => name.startsWith(ESPEAK));
  if (needed.length > 0) {
    const names = new Set([...needed, ...ESPEAK_FILES.map((name) => ESPEAK + name)]);
    const folder = await espeakData();
    for (const name of names) {
      files[name] = folder ? await readFile(join(folder, name.slice(ESPEAK.length))) : '';
    }
  }
  const entries = Object.entries(files).map(([name, data]) => tarEntry(`${dirName}/${name}`, data));
  return bzip2(tar(entries));
}

/** Returns eSpeak's data, if espeak-ng is installed. Without it, only the Chinese voices work. */
async function espeakData(): Promise<string | undefined> {
  const answer = await promisify(execFile)('espeak-ng', ['--version']).catch(() => null);
  return answer?.stdout.split('Data at:')[1]?.trim();
}

function padded(archive: Uint8Array, size: number): ReadableStream<Uint8Array> {
  let left = size - archive.length;
  return new ReadableStream({
    start: (controller) => controller.enqueue(archive),
    pull(controller) {
      if (left > 0) controller.enqueue(ZEROS.subarray(0, left));
      else controller.close();
      left -= ZEROS.length;
    },
  });
}
