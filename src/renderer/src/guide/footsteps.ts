const SOUNDS = ['./sfx/footstep-grass-0.ogg', './sfx/footstep-grass-1.ogg'];

/** Plays steps on grass. Errors are ignored: the guide can walk without sound. */
export class Footsteps {
  private context: AudioContext | undefined;
  private sounds: Promise<AudioBuffer[]> | undefined;
  private steps = 0;

  step(volume: number): void {
    if (volume <= 0) return;
    this.play(Math.min(1, volume), this.steps++).catch(() => {});
  }

  private async play(volume: number, step: number): Promise<void> {
    this.context ??= new AudioContext();
    const context = this.context;
    this.sounds ??= Promise.all(SOUNDS.map((file) => load(context, file)));
    const sounds = await this.sounds;
    const source = new AudioBufferSourceNode(context, { buffer: sounds[step % sounds.length] });
    source.connect(new GainNode(context, { gain: volume })).connect(context.destination);
    source.start();
  }

  /** Frees the audio device until the next step. */
  end(): void {
    this.context?.close().catch(() => {});
    this.context = this.sounds = undefined;
  }
}

const load = async (context: AudioContext, file: string) =>
  context.decodeAudioData(await (await fetch(file)).arrayBuffer());
