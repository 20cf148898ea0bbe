import type { CaptureErrorClass } from '#shared/backseat/reasons';
import type { AudioFormat } from '#shared/backseat/session';
import { kez } from '../../link/kez';

/** The maximum size of the picture. The window's proportions are kept. */
const CAPTURE_W = 1280;
const CAPTURE_H = 720;
const CAPTURE_FPS = 60;
/** Enough to notice movement. Every frame costs work, even if nothing has changed. */
const STILL_FPS = 10;

/** Names of virtual inputs that record what the computer plays. */
const LOOPBACK = /blackhole|loopback|soundflower|virtual|vb-?cable/i;

/** No processing for voices, because this isn't a microphone. */
const UNPROCESSED = {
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

/** The source of the computer's sound: a track, or the main process. */
export type AudioSource =
  | { kind: 'track'; track: MediaStreamAudioTrack }
  | ({ kind: 'tap' } & AudioFormat)
  | { kind: 'none' };

export interface OpenedStream {
  stream: MediaStream;
  audioSource: AudioSource;
}

/**
 * Opens a source for which a share has started, with the computer's sound if possible. The caller
 * must stop the tracks, and the tap if no audio pipeline uses it.
 */
export async function openStream(sourceId: string): Promise<OpenedStream> {
  if (kez.platform === 'win32') {
    const both = await capture(sourceId, true).catch(() => null);
    const [track] = both?.getAudioTracks() ?? [];
    if (both && track) return { stream: both, audioSource: { kind: 'track', track } };
    for (const track of both?.getTracks() ?? []) track.stop();
  }
  const stream = await capture(sourceId, false);
  if (kez.platform === 'darwin') {
    const format = await kez.backseatAudioStart().catch(() => null);
    if (format) return { stream, audioSource: { kind: 'tap', ...format } };
  }
  const track = await openLoopback().catch(() => undefined);
  if (!track) return { stream, audioSource: { kind: 'none' } };
  stream.addTrack(track);
  return { stream, audioSource: { kind: 'track', track } };
}

const videoConstraints = (framesPerSecond: number): MediaTrackConstraints => ({
  width: { max: CAPTURE_W },
  height: { max: CAPTURE_H },
  frameRate: { max: framesPerSecond },
});

/** Lowers the frame rate while nothing moves. */
export function setPace(picture: MediaStreamTrack, isMoving: boolean): void {
  // Ignore the error: the track may have ended.
  picture.applyConstraints(videoConstraints(isMoving ? CAPTURE_FPS : STILL_FPS)).catch(() => {});
}

/** The main process selects the source, and allows the request without a click. */
async function capture(sourceId: string, withSound: boolean): Promise<MediaStream> {
  await kez.backseatCapture(sourceId);
  return navigator.mediaDevices.getDisplayMedia({
    video: videoConstraints(CAPTURE_FPS),
    audio: withSound && UNPROCESSED,
  });
}

async function openLoopback(): Promise<MediaStreamAudioTrack | undefined> {
  const deviceId = await findLoopbackDevice();
  if (deviceId === null) return undefined;
  const audio = { deviceId: { exact: deviceId }, ...UNPROCESSED };
  const stream = await navigator.mediaDevices.getUserMedia({ audio });
  return stream.getAudioTracks()[0];
}

/**
 * Returns the id of an installed input that records the computer's sound; `null` if there is none.
 */
export async function findLoopbackDevice(): Promise<string | null> {
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  const found = devices.find(({ kind, label }) => kind === 'audioinput' && LOOPBACK.test(label));
  return found?.deviceId ?? null;
}

export function captureErrorClass(error: unknown): CaptureErrorClass {
  const { name = '', message = '' } = error as Partial<Error>;
  return ERROR_CLASSES[name] ?? (/produced no video/i.test(message) ? 'no_video' : 'other');
}
