import type { MicDoubt, TickResult } from '#shared/backseat/session';
import { shareVoiceDuring } from '../../call/hearing/screenEcho';
import type { Span } from '../../call/hearing/types';
import type { ScreenSound, Watcher } from '../../stores/sharing';
import type { Eyes } from './eyes';
import type { Grid } from './grid';
import type { SoundWatch } from './soundWatch';
import type { SttStream } from './sttStream';
import { blockMaxDelta, SAME, type Thumbnail } from './thumbnail';
import { Trace } from './trace';

/** So long after the user has begun to speak, what they saw then is what they speak of. */
const SPOKEN_OF_MS = 30_000;
/** As long as a remark may wait for a pause. */
const SCENES_MS = 20_000;
const FORGOTTEN_MS = 30 * 60_000;
const SCENE_TOLERANCE_MS = 1000;

interface Senses {
  eyes: Eyes;
  sound: SoundWatch;
  words: SttStream;
  hearsHerself: boolean;
  mayAct: boolean;
  /** Shows her what the user speaks of. */
  sendUserLine: (
    look: { text: string } & ({ mic: MicDoubt } | { typed: true }),
    grid: Grid,
  ) => Promise<TickResult | null>;
}

/** What a call asks of the companion who watches, and tells her. */
export class ScreenWatcher implements Watcher {
  private readonly scenes = new Trace<Thumbnail>(SCENES_MS);
  /** What the screen showed whenever the user seemed to begin to speak. */
  private spokenOf = new Trace<Promise<Grid | null>>(SPOKEN_OF_MS);
  private isPaused = false;
  private latest: Thumbnail | undefined;
  /** When the screen last changed, or the user last said something. */
  private activeAt = Date.now();

  constructor(private readonly senses: Senses) {}

  get hearsHerself(): boolean {
    return this.senses.hearsHerself;
  }

  noteScene(at: number, thumb: Thumbnail): void {
    this.scenes.add(at, thumb);
    if (this.latest && blockMaxDelta(this.latest, thumb) <= SAME) return;
    this.latest = thumb;
    this.activeAt = at;
  }

  /** The user has left the screen as it is for long, and seems to be away. */
  get isForgotten(): boolean {
    return Date.now() - this.activeAt > FORGOTTEN_MS;
  }

  setPaused(isPaused: boolean): void {
    this.isPaused = isPaused;
    if (isPaused) this.spokenOf = new Trace(SPOKEN_OF_MS);
  }

  noticeSpeech(): void {
    const at = Date.now();
    if (this.isPaused) return;
    // What the screen says now is understood by the time that the user has finished.
    void this.senses.words.flush();
    this.spokenOf.add(at, this.senses.eyes.ask('grid'));
  }

  async hear(
    text: string,
    said: (Span & { ttsGapMs: number | null }) | null,
  ): Promise<TickResult | null> {
    const { eyes, words, mayAct, sendUserLine } = this.senses;
    this.activeAt = Date.now();
    if (!said) {
      const [now] = await Promise.all([eyes.ask('grid'), words.flush()]);
      return now && sendUserLine({ text, typed: true }, now);
    }
    // The others belong to sounds that came to no words.
    const held = this.spokenOf.closestTo(said.t0);
    this.spokenOf = new Trace(SPOKEN_OF_MS);
    const isRecent = held && Date.now() - held.at < SPOKEN_OF_MS;
    const grid = (isRecent && (await held.value)) || (await eyes.ask('grid'));
    if (!grid) return null;
    // Else what the screen said last counts as speech, and she would only ask.
    if (mayAct) await words.flush();
    const { t0, t1, ttsGapMs } = said;
    const shared = { ...this.soundDuring({ t0, t1 }), judgedThrough: words.judgedThrough() };
    return sendUserLine(
      { text, mic: { ttsGapMs, shareVoice: shareVoiceDuring(shared, { t0, t1 }) } },
      grid,
    );
  }

  sceneChangeSince(at: number): number | null {
    const before = this.scenes.closestTo(at);
    const now = this.scenes.entries.at(-1);
    if (!before || !now || Math.abs(before.at - at) > SCENE_TOLERANCE_MS) return null;
    return blockMaxDelta(before.value, now.value);
  }

  soundDuring(span: Span): ScreenSound {
    const { sound, words } = this.senses;
    return { envelope: sound.envelope, transcript: words.textAround(span) };
  }

  isTalking(): boolean {
    return this.senses.sound.isTalkingAt(Date.now());
  }

  soundUnderstood(): Promise<void> {
    return this.senses.words.flush();
  }
}
