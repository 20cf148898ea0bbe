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

/** A picture from the start of the user's speech is used for this long. */
const SPEECH_PICTURE_MS = 30_000;
/** At least as long as a remark may wait for a pause. */
const KEPT_SCENES_MS = 20_000;
const MAX_IDLE_MS = 30 * 60_000;
const SCENE_TOLERANCE_MS = 1000;

interface Senses {
  eyes: Eyes;
  sound: SoundWatch;
  words: SttStream;
  hearsHerself: boolean;
  mayAct: boolean;
  /** Sends the user's line with a picture to the companion. */
  sendUserLine: (
    look: { text: string } & ({ mic: MicDoubt } | { typed: true }),
    grid: Grid,
  ) => Promise<TickResult | null>;
}

/** The watching companion's view of the screen, for the call. */
export class ScreenWatcher implements Watcher {
  private readonly scenes = new Trace<Thumbnail>(KEPT_SCENES_MS);
  /** A picture of the screen for each moment at which the user may have started to speak. */
  private speechPictures = new Trace<Promise<Grid | null>>(SPEECH_PICTURE_MS);
  private isPaused = false;
  private latest: Thumbnail | undefined;
  /** When the screen last changed, or the user last spoke. */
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

  /** Whether nothing has happened for so long that the user seems to be away. */
  get isForgotten(): boolean {
    return Date.now() - this.activeAt > MAX_IDLE_MS;
  }

  setPaused(isPaused: boolean): void {
    this.isPaused = isPaused;
    if (isPaused) this.speechPictures = new Trace(SPEECH_PICTURE_MS);
  }

  noticeSpeech(): void {
    const at = Date.now();
    if (this.isPaused) return;
    // Start transcribing now, to be ready when the user has finished.
    void this.senses.words.flush();
    this.speechPictures.add(at, this.senses.eyes.ask('grid'));
  }

  async hear(
    text: string,
    spokenAt: (Span & { ttsGapMs: number | null }) | null,
  ): Promise<TickResult | null> {
    const { eyes, words, mayAct, sendUserLine } = this.senses;
    this.activeAt = Date.now();
    if (!spokenAt) {
      const [now] = await Promise.all([eyes.ask('grid'), words.flush()]);
      return now && sendUserLine({ text, typed: true }, now);
    }
    const pictureAtStart = this.speechPictures.closestTo(spokenAt.t0);
    // Drop the other pictures, which belong to sounds without words.
    this.speechPictures = new Trace(SPEECH_PICTURE_MS);
    const isRecent = pictureAtStart && Date.now() - pictureAtStart.at < SPEECH_PICTURE_MS;
    const grid = (isRecent && (await pictureAtStart.value)) || (await eyes.ask('grid'));
    if (!grid) return null;
    // Otherwise untranscribed sound counts as speech, and the companion would ask again.
    if (mayAct) await words.flush();
    const { t0, t1, ttsGapMs } = spokenAt;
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
