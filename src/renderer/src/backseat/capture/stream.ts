import type { CaptureErrorClass } from '#shared/backseat/reasons';
import type { AudioFormat } from '#shared/backseat/session';
import { kez } from '../../link/kez';

/** At most so much is asked of the system; it keeps the window's shape. */
const CAPTURE_W = 1280;
const CAPTURE_H = 720;
const CAPTURE_FPS = 60;
/** Enough to notice that something moves again. The system works for every look, whatever it sees. */
const STILL_FPS = 10;

/** Names that programs give to an input which hears what the computer plays. */
const LOOPBACK = /blackhole|loopback|soundflower|virtual|vb-?cable/i;

/** As it is played, since none of it is a voice into a microphone. */
const UNTOUCHED = {
  echoCancellation: false,
  noiseSuppression: false,
  autoGainControl: false,
} satisfies MediaTrackConstraints;

const ERROR_CLASSES: Partial<Record<string, CaptureErrorClass>> = {
  NotAllowedError: 'permission',
  SecurityError: 'permission',
  NotFoundError: 'not_found',
  OverconstrainedError: 'not_found',
  NotReadableError: 'busy',
  AbortError: 'busy',
};

/** Where the sound that the computer plays comes from: a track, or the main process. */
export type AudioSource =
  | { kind: 'track'; track: MediaStreamAudioTrack }
  | ({ kind: 'tap' } & AudioFormat)
  | { kind: 'none' };

export interface OpenedStream {
  stream: MediaStream;
  audioSource: AudioSource;
}

/**
 * Opens the picture of a source that a live share has named, with the computer's sound where that
 * can be had. The caller stops its tracks, and the tap too if it starts no audio pipeline.
 */
export async function openStream(sourceId: string): Promise<OpenedStream> {
  if (kez.platform === 'win32') {
    const both = await see(sourceId, true).catch(() => null);
    const [track] = both?.getAudioTracks() ?? [];
    if (both && track) return { stream: both, audioSource: { kind: 'track', track } };
    for (const track of both?.getTracks() ?? []) track.stop();
  }
  const stream = await see(sourceId, false);
  if (kez.platform === 'darwin') {
    const format = await kez.backseatAudioStart().catch(() => null);
    if (format) return { stream, audioSource: { kind: 'tap', ...format } };
  }
  const track = await openLoopback().catch(() => undefined);
  if (!track) return { stream, audioSource: { kind: 'none' } };
  stream.addTrack(track);
  return { stream, audioSource: { kind: 'track', track } };
}

const pictureAt = (framesPerSecond: number): MediaTrackConstraints => ({
  width: { max: CAPTURE_W },
  height: { max: CAPTURE_H },
  frameRate: { max: framesPerSecond },
});

/** Spares the computer work while nothing moves in the picture. */
export function setPace(picture: MediaStreamTrack, isMoving: boolean): void {
  // One that has ended has no pace.
  picture.applyConstraints(pictureAt(isMoving ? CAPTURE_FPS : STILL_FPS)).catch(() => {});
}

/** The main process chooses what the page gets to see, and lets it ask without a click. */
async function see(sourceId: string, withSound: boolean): Promise<MediaStream> {
  await kez.backseatCapture(sourceId);
  return navigator.mediaDevices.getDisplayMedia({
    video: pictureAt(CAPTURE_FPS),
    audio: withSound && UNTOUCHED,
  });
}

async function openLoopback(): Promise<MediaStreamAudioTrack | undefined> {
  const deviceId = await findLoopbackDevice();
  if (deviceId === null) return undefined;
  const audio = { deviceId: { exact: deviceId }, ...UNTOUCHED };
  const stream = await navigator.mediaDevices.getUserMedia({ audio });
  return stream.getAudioTracks()[0];
}

/** An input that hears what the computer plays, where the user has installed one. */
export async function findLoopbackDevice(): Promise<string | null> {
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  const found = devices.find(({ kind, label }) => kind === 'audioinput' && LOOPBACK.test(label));
  return found?.deviceId ?? null;
}

export function captureErrorClass(error: unknown): CaptureErrorClass {
  const { name = '', message = '' } = error as Partial<Error>;
  return ERROR_CLASSES[name] ?? (/produced no video/i.test(message) ? 'no_video' : 'other');
}
