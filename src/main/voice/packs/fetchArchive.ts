import { CodedError } from '#shared/codedError';
import { SPEECH_PACKS, type SpeechPackId } from '#shared/voice/packs';
import { downloadMirrorUrl } from '../../hosted/hosted';
import { download, type Source } from '../../service/download';
import { loggerFor } from '../../service/log';

const MIRROR_CONNECT_MS = 8000;

const releasesUrl = () =>
  process.env.KEZ_SPEECH_RELEASES_URL || 'https://github.com/k2-fsa/sherpa-onnx/releases/download';

function sourcesOf(id: SpeechPackId): Source[] {
  const { asset, release } = SPEECH_PACKS[id];
  const mirror = downloadMirrorUrl();
  const origin = { url: `${releasesUrl()}/${release}/${asset}` };
  return mirror
    ? [{ url: `${mirror}/speech/${asset}`, connectMs: MIRROR_CONNECT_MS }, origin]
    : [origin];
}

/** Downloads a pack's archive from the first source that has it whole. */
export async function fetchArchive(
  id: SpeechPackId,
  progress: (pct: number) => void,
): Promise<Uint8Array<ArrayBuffer>> {
  const { archiveBytes } = SPEECH_PACKS[id];
  try {
    return await download(sourcesOf(id), archiveBytes, {
      log: loggerFor('kez/speech'),
      // 100 % is reached after unpacking.
      progress: (received) => progress(Math.min(99, Math.floor((received * 100) / archiveBytes))),
    });
  } catch (error) {
    throw new CodedError('SPEECH_DOWNLOAD_FAILED', (error as Error).message, { cause: error });
  }
}
