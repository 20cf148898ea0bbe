import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { kez, testKez } from '../../link/testKez';
import { captureErrorClass, openStream } from './stream';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const FORMAT = { sampleRate: 48_000, channels: 2 };
const MICROPHONE = 'Microphone (USB)';

/** The sound sources of a computer: with the picture, from the main process, and its inputs. */
interface Computer {
  platform: NodeJS.Platform;
  withPicture?: boolean;
  tap?: typeof FORMAT | null;
  inputs?: string[];
}

class Stream {
  constructor(private readonly tracks: { kind: string; stop: () => void }[]) {}
  getTracks = () => this.tracks;
  getAudioTracks = () => this.tracks.filter(({ kind }) => kind === 'audio');
  addTrack = (track: never) => void this.tracks.push(track);
}

const stopped = vi.fn();
const track = (kind: string, label = '') => ({ kind, label, stop: () => stopped(kind) });
const getDisplayMedia = vi.fn();

function setUpComputer({
  platform,
  withPicture = false,
  tap = null,
  inputs = [MICROPHONE],
}: Computer) {
  Object.assign(kez, { platform });
  testKez({ backseatCapture: async () => {}, backseatAudioStart: async () => tap });
  getDisplayMedia.mockImplementation(
    async ({ audio }) =>
      new Stream([track('video'), ...(audio && withPicture ? [track('audio')] : [])]),
  );
  const enumerateDevices = async () =>
    inputs.map((label) => ({ kind: 'audioinput', label, deviceId: `id of ${label}` }));
  const getUserMedia = async ({ audio }: { audio: { deviceId: { exact: string } } }) =>
    new Stream([track('audio', audio.deviceId.exact)]);
  vi.stubGlobal('navigator', {
    mediaDevices: { getDisplayMedia, getUserMedia, enumerateDevices },
  });
}

beforeEach(() => void vi.clearAllMocks());
afterEach(() => {
  vi.unstubAllGlobals();
  Object.assign(kez, { platform: 'linux' });
});

test.each<[string, Computer, object, string[]]>([
  [
    'with the picture',
    { platform: 'win32', withPicture: true },
    { kind: 'track' },
    ['video', 'audio'],
  ],
  [
    'from the main process',
    { platform: 'darwin', tap: FORMAT },
    { kind: 'tap', ...FORMAT },
    ['video'],
  ],
  [
    'from a virtual input',
    { platform: 'darwin', inputs: [MICROPHONE, 'BlackHole 2ch'] },
    { kind: 'track', track: { label: 'id of BlackHole 2ch' } },
    ['video', 'audio'],
  ],
  [
    'from a virtual cable',
    { platform: 'win32', inputs: ['VB-Cable Output'] },
    { kind: 'track', track: { label: 'id of VB-Cable Output' } },
    ['video', 'audio'],
  ],
  ['from nowhere', { platform: 'linux' }, { kind: 'none' }, ['video']],
])('the shared sound comes %s', async (_, computer, audioSource, kinds) => {
  setUpComputer(computer);
  const opened = await openStream('window:1:0');
  expect(opened.audioSource).toMatchObject(audioSource);
  expect(opened.stream.getTracks().map(({ kind }) => kind)).toEqual(kinds);
  // The main process must allow each request.
  expect(kez.backseatCapture).toHaveBeenCalledTimes(getDisplayMedia.mock.calls.length);
});

test('a picture without sound is stopped before another is requested', async () => {
  setUpComputer({ platform: 'win32' });
  getDisplayMedia.mockImplementationOnce(async () => new Stream([track('video')]));
  await openStream('window:1:0');
  expect(stopped.mock.calls).toEqual([['video']]);
});

test('a share fails only if its picture fails, not if its sound does', async () => {
  setUpComputer({ platform: 'darwin' });
  testKez({
    backseatAudioStart: async () => {
      throw new Error('no');
    },
  });
  expect((await openStream('window:1:0')).audioSource).toEqual({ kind: 'none' });
  getDisplayMedia.mockRejectedValue(new DOMException('', 'NotReadableError'));
  await expect(openStream('window:1:0')).rejects.toThrow(DOMException);
});

test.each([
  [new DOMException('produced no video', 'NotAllowedError'), 'permission'],
  [new DOMException('', 'OverconstrainedError'), 'not_found'],
  [new DOMException('', 'AbortError'), 'busy'],
  [new Error('The shared window Produced no video.'), 'no_video'],
  [new Error('?'), 'other'],
])('the error %s is classified as %s', (error, kind) => {
  expect(captureErrorClass(error)).toBe(kind);
});
