import { CodedError } from '#shared/codedError';
import { SPEECH_PACKS, type SpeechPackId } from '#shared/voice/packs';
import { downloadMirrorUrl } from '../../hosted/hosted';
import { loggerFor } from '../../service/log';

const MIRROR_CONNECT_MS = 8000;
const ORIGIN_CONNECT_MS = 30_000;
const STALL_MS = 30_000;

const releasesUrl = () =>
  process.env.KEZ_SPEECH_RELEASES_URL || 'https://github.com/k2-fsa/sherpa-onnx/releases/download';

interface Source {
  url: string;
  connectMs: number;
}

function sourcesOf(id: SpeechPackId): Source[] {
  const { asset, release } = SPEECH_PACKS[id];
  const mirror = downloadMirrorUrl();
  const origin = { url: `${releasesUrl()}/${release}/${asset}`, connectMs: ORIGIN_CONNECT_MS };
  return mirror
    ? [{ url: `${mirror}/speech/${asset}`, connectMs: MIRROR_CONNECT_MS }, origin]
    : [origin];
}

/** Downloads a pack's archive from the first source that has it whole. */
export async function fetchArchive(
  id: SpeechPackId,
  progress: (pct: number) => void,
): Promise<Uint8Array<ArrayBuffer>> {
  let failure = new Error('no sources');
  for (const source of sourcesOf(id)) {
    try {
      return await fetchFrom(source, SPEECH_PACKS[id].archiveBytes, progress);
    } catch (error) {
      failure = error as Error;
      loggerFor('kez/speech').warn(`download failed from ${source.url}: ${failure.message}`);
    }
  }
  throw new CodedError('SPEECH_DOWNLOAD_FAILED', failure.message, { cause: failure });
}

async function fetchFrom(
  { url, connectMs }: Source,
  size: number,
  progress: (pct: number) => void,
): Promise<Uint8Array<ArrayBuffer>> {
  const { host } = new URL(url);
  const ending = new AbortController();
  const giveUp = () => ending.abort(new Error(`${host} has gone silent`));
  let timer = setTimeout(giveUp, connectMs);
  try {
    const response = await fetch(url, { signal: ending.signal });
    if (!response.ok || !response.body) throw new Error(`HTTP ${response.status} from ${host}`);
    const archive = new Uint8Array(size);
    let received = 0;
    let shown = -1;
    const waitOn = () => {
      clearTimeout(timer);
      timer = setTimeout(giveUp, STALL_MS);
    };
    waitOn();
    for await (const chunk of response.body) {
      waitOn();
      if (received + chunk.length > size) throw new Error(`oversize download from ${host}`);
      archive.set(chunk, received);
      received += chunk.length;
      // The last step is the unpacking.
      const pct = Math.min(99, Math.floor((received * 100) / size));
      if (pct !== shown) progress(pct);
      shown = pct;
    }
    if (received !== size) throw new Error(`size mismatch: got ${received}, expected ${size}`);
    return archive;
  } finally {
    clearTimeout(timer);
    ending.abort();
  }
}
