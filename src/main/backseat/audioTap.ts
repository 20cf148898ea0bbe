import { spawn } from 'node:child_process';
import { access } from 'node:fs/promises';
import type { Readable } from 'node:stream';
import type { WebContents } from 'electron';
import { z } from 'zod';
import type { AudioFormat } from '#shared/backseat/session';
import { IpcChannel } from '#shared/ipc/contract';
import { messages } from '../processes/messages';
import { startProcess } from '../processes/startProcess';
import { shippedPath } from '../run/shipped';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';

/** The output of `native/mac-audio-tap`: interleaved 32-bit floats for left and right. */
const FORMAT: AudioFormat = { sampleRate: 48_000, channels: 2 };
const FRAME_BYTES = FORMAT.channels * 4;
/** 50 ms of sound. */
const BATCH_BYTES = (FORMAT.sampleRate * FRAME_BYTES) / 20;

const READY_TIMEOUT_MS = 5000;
/** Apps whose sound is left out: Kez itself, also in a development run. */
const OWN_BUNDLES = ['com.kez.app', 'com.github.Electron'];

const EventSchema = z.discriminatedUnion('event', [
  z.object({ event: z.literal('ready') }),
  z.object({ event: z.literal('error'), message: z.string() }),
]);

let running: ReturnType<typeof startTap> | undefined;

/**
 * Sends the sound that a Mac plays to a page. Returns `null` if that fails: the share then has no
 * sound.
 */
export async function startAudioTap(page: WebContents): Promise<AudioFormat | null> {
  if (process.platform !== 'darwin') return null;
  const program = shippedPath('audio-tap/kez-audio-tap');
  const exists = await access(program).then(
    () => true,
    () => false,
  );
  stopAudioTap();
  if (!exists) {
    logger.warn('backseat: audio tap binary missing, running without system audio');
    return null;
  }
  const tap = startTap(program, page);
  running = tap;
  return tap.hello.then(
    () => FORMAT,
    () => null,
  );
}

export function stopAudioTap(): void {
  void running?.stop();
  running = undefined;
}

function startTap(program: string, page: WebContents) {
  return startProcess({
    name: 'audio tap',
    ms: READY_TIMEOUT_MS,
    start: (hello: (isReady: true) => void) => {
      const tap = spawn(
        program,
        OWN_BUNDLES.flatMap((bundle) => ['--exclude', bundle]),
      );
      messages(tap.stderr, EventSchema, (message) => {
        if (message.event === 'ready') hello(true);
        else logger.warn(`backseat audio tap: ${message.message}`);
      });
      readBatches(tap.stdout, (batch) => pushTo(page, IpcChannel.backseat.pcm, batch));
      return tap;
    },
  });
}

/** Passes on whole frames, in batches of at least `BATCH_BYTES`. */
function readBatches(sound: Readable, onBatch: (batch: Buffer) => void): void {
  let pending = Buffer.alloc(0);
  sound.on('data', (piece: Buffer) => {
    pending = Buffer.concat([pending, piece]);
    if (pending.length < BATCH_BYTES) return;
    const end = pending.length - (pending.length % FRAME_BYTES);
    onBatch(pending.subarray(0, end));
    pending = pending.subarray(end);
  });
}
