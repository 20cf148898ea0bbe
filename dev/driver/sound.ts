import { type ChildProcess, execFile, spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { promisify } from 'node:util';
import { readWav, writeWav } from '../cloud/wav';
import { recordingOf } from './microphone';

/** Create the socket last, as a sign that everything is ready. */
const script = (socket: string) => `
load-module module-null-sink sink_name=speakers
load-module module-null-sink sink_name=voice
load-module module-remap-source master=speakers.monitor source_name=loopback source_properties=device.description=Loopback
load-module module-remap-source master=voice.monitor source_name=microphone source_properties=device.description=Microphone
set-default-sink speakers
set-default-source microphone
load-module module-native-protocol-unix socket=${socket} auth-anonymous=1
`;

/**
 * The sound of a virtual computer: a microphone with a simulated user, and an input called
 * "Loopback" with everything that programs play.
 */
export class Sound {
  private constructor(
    private readonly server: ChildProcess,
    private readonly folder: string,
  ) {}

  static async open(): Promise<Sound> {
    const folder = await mkdtemp(join(tmpdir(), 'kez-sound-'));
    await writeFile(join(folder, 'script'), script(join(folder, 'socket')));
    // The server ends after ten minutes without a client, even if a test is killed.
    const options = ['--daemonize=no', '--exit-idle-time=600', '--use-pid-file=no'];
    const server = spawn('pulseaudio', ['-n', '-F', join(folder, 'script'), ...options], {
      stdio: 'ignore',
      env: { ...process.env, HOME: folder, XDG_RUNTIME_DIR: folder },
    });
    process.on('exit', () => server.kill());
    while (!existsSync(join(folder, 'socket'))) {
      if (server.exitCode !== null) throw new Error('pulseaudio has ended');
      await sleep(20);
    }
    return new Sound(server, folder);
  }

  /** The environment for a program that should use this sound. */
  get env(): NodeJS.ProcessEnv {
    return { PULSE_SERVER: `unix:${join(this.folder, 'socket')}` };
  }

  /**
   * Makes the user say a text, which recognisers know from `recordingOf`. Resolves when it ends.
   * With a low `volume`, it is somebody else in the room.
   */
  async say(text: string, volume = 1): Promise<void> {
    const file = join(this.folder, `${randomUUID()}.wav`);
    const { samples, sampleRate } = readWav(recordingOf(text));
    const sound = samples.map((sample) => sample * volume);
    await writeFile(file, writeWav(sound, sampleRate));
    const env = { ...process.env, ...this.env, HOME: this.folder };
    await promisify(execFile)('paplay', ['--device=voice', file], { env });
  }

  /**
   * Makes the microphone pick up the speakers, at this share of their loudness. Call it before a
   * program plays anything.
   */
  async hearSpeakers(share: number): Promise<void> {
    const env = { ...process.env, ...this.env, HOME: this.folder };
    const control = (...args: string[]) => promisify(execFile)('pactl', args, { env });
    // With less latency, the sound would have gaps on a busy machine.
    const wiring = ['source=speakers.monitor', 'sink=voice', 'latency_msec=200'];
    await control('load-module', 'module-loopback', ...wiring);
    await control('set-sink-input-volume', '0', `${Math.round(65_536 * Math.cbrt(share))}`);
  }

  async end(): Promise<void> {
    this.server.kill();
    await once(this.server, 'exit');
    await rm(this.folder, { recursive: true, force: true });
  }
}
