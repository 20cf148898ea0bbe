import type { BackseatTick, TickResult } from '#shared/backseat/session';
import { spokenLanguage } from '#shared/chatLanguage';
import { useVoiceStore } from '../../call/controller/voiceStore';
import { hasWords } from '../../call/hearing/screenEcho';
import { toBase64 } from '../../link/base64';
import { kez } from '../../link/kez';
import { Lifetime } from '../../link/lifetime';
import { openEyes } from './eyes';
import type { Grid } from './grid';
import { Looks } from './looks';
import { startAudioPipeline } from './sharedAudio';
import { followLabel } from './shareLabel';
import { SoundWatch } from './soundWatch';
import { type OpenedStream, openStream } from './stream';
import { createSttStream, type SttStream } from './sttStream';
import type { Capture, CaptureOptions, StartCapture } from './types';
import { ScreenWatcher } from './watcher';

const MAX_SENTENCE_MS = 8000;
const PAUSE_POLL_MS = 200;

export const startCapture: StartCapture = async (characterId, sourceId, sourceName, options) => {
  const opened = await openStream(sourceId);
  const { stream, audioSource } = opened;
  if (stream.getVideoTracks().length === 0) {
    for (const track of stream.getTracks()) track.stop();
    if (audioSource.kind === 'tap') kez.backseatAudioStop().catch(() => {});
    throw new Error('The shared window produced no video.');
  }
  const config = await kez.getConfig().catch(() => null);
  const words = createSttStream(spokenLanguage(config ?? {}));
  return new Watch(characterId, { id: sourceId, name: sourceName }, opened, words, options);
};

type TickDetails = Pick<BackseatTick, 'kind'> & Partial<BackseatTick>;

/**
 * Watches the shared source, and sends the companion pictures when there may be something to say.
 */
class Watch implements Capture {
  readonly stream: MediaStream;
  readonly watcher: ScreenWatcher;
  private readonly life = new Lifetime();
  private readonly sound = new SoundWatch();
  private readonly eyes;
  private readonly looks: Looks;
  private readonly hasSound: boolean;
  private label: string;

  constructor(
    private readonly characterId: string,
    source: { id: string; name: string },
    { stream, audioSource }: OpenedStream,
    private readonly words: SttStream,
    { onEnded, skipOpening, mayAct = false }: CaptureOptions = {},
  ) {
    const { life, sound } = this;
    this.stream = stream;
    this.label = source.name;
    this.hasSound = audioSource.kind !== 'none';
    life.atEnd(words.stop);
    this.looks = new Looks(life, async (look, isWanted) => {
      if (this.watcher.isForgotten) return null;
      await words.flush();
      const grid = await this.eyes.ask('grid');
      if (!grid) console.info(`[backseat] ${look.joltReason ?? look.kind} look skipped: no grid`);
      return grid && isWanted() ? this.send(look, grid) : null;
    });
    life.atEnd(startAudioPipeline(audioSource, stream, (chunk) => this.hear(chunk)).stop);
    // On a Mac, the line above adds the sound to the stream, which clips need.
    this.eyes = openEyes(stream, {
      onThumb: (at, thumb) => this.watcher.noteScene(at, thumb),
      onScene: (colorDelta) => {
        console.info(`[backseat] JOLT color: colorDelta ${colorDelta.toFixed(3)}`);
        this.looks.noteSwitch();
      },
      onStats: ({ fps, drawn, colorDelta, colorThr }) => {
        const { gainDb, baseDb } = sound.levels ?? {};
        console.info(
          `[backseat] signals: ${fps}fps, ${drawn} drawn/s, gain ${decibels(gainDb)} vs base ${decibels(baseDb)}, colorDelta ${colorDelta?.toFixed(3) ?? 'n/a'} (jolt at ${colorThr.toFixed(3)})`,
        );
      },
    });
    life.atEnd(this.eyes.close);
    this.watcher = new ScreenWatcher({
      eyes: this.eyes,
      sound,
      words,
      // A Mac's audio tap excludes this program's own sound.
      hearsHerself: audioSource.kind === 'track',
      mayAct,
      sendUserLine: async (userLine, grid) =>
        life.isOver ? null : this.send({ kind: 'user', ...userLine }, grid),
    });
    life.atEnd(() => {
      for (const track of stream.getTracks()) track.stop();
    });

    if (!skipOpening) this.looks.open();
    void followLabel(life, source.id, (title, isFirst) => this.noteLabel(title, isFirst));
    life.atEnd(
      kez.onBackseatClipRequest((request) => {
        if (request.characterId === characterId) void this.sendClip(request.requestId);
      }),
    );
    const noteEnd = () => {
      if (life.isOver) return;
      this.stop();
      if (onEnded) onEnded();
      else kez.backseatEnd(characterId, 'capture_lost').catch(() => {});
    };
    stream.getVideoTracks()[0]?.addEventListener('ended', noteEnd, { once: true });
  }

  stop(): void {
    this.life.end();
  }

  setPaused(isPaused: boolean): void {
    this.looks.setPaused(isPaused);
    this.watcher.setPaused(isPaused);
  }

  noteSpoke(quietExtraMs = 0): void {
    this.looks.noteSpoke(quietExtraMs);
  }

  private hear(chunk: Float32Array): void {
    const now = Date.now();
    const loudMoment = this.sound.hear(chunk, now, {
      isCompanionVoice: this.watcher.hearsHerself && useVoiceStore.getState().speaking,
      canReport: this.looks.canCommentSoon,
    });
    if (loudMoment) {
      const { gainDb, baseDb } = loudMoment;
      console.info(`[backseat] JOLT gain: ${decibels(gainDb)} vs base ${decibels(baseDb)}`);
      if (loudMoment.mayBeVoice) void this.lookUnlessVoice(now);
      else this.looks.noteLoud();
    }
    // Skip the companion's own voice: she would take it for the film's.
    if (!this.sound.isCompanionVoiceAt(now)) this.words.push(chunk);
  }

  /** Looks at a loud moment only if no words follow. It may be the beginning of speech. */
  private async lookUnlessVoice(startedAt: number): Promise<void> {
    const { life, watcher, words } = this;
    while (watcher.isTalking() && Date.now() - startedAt < MAX_SENTENCE_MS) {
      await life.sleep(PAUSE_POLL_MS);
    }
    await life.during(words.flush());
    if (!hasWords(words.textAround({ t0: startedAt, t1: Date.now() }))) this.looks.noteLoud();
  }

  private noteLabel(title: string, isFirst: boolean): void {
    if (title === this.label) return;
    console.info(`[backseat] sharing: ${title}`);
    this.label = title;
    if (isFirst) return;
    this.sound.noteSwitch();
    this.looks.noteSwitch();
  }

  private async send(
    look: TickDetails,
    { picture, small, capturedAt, ages, isBlack }: Grid,
  ): Promise<TickResult> {
    const ageList = ages.map((age) => age.toFixed(2)).join('/');
    console.info(`[backseat] tick ${look.kind}: ${ages.length} cell(s) at -${ageList}s`);
    const [grid, gridSmall] = await Promise.all([picture, small].map(dataUrlOf));
    try {
      const result = await kez.backseatTick({
        characterId: this.characterId,
        grid: grid ?? '',
        gridSmall,
        capturedAt,
        frameAges: ages,
        shareLabel: this.label || undefined,
        transcript: this.words.tickTranscript() || undefined,
        understandsSound: this.hasSound && this.words.isReady(),
        isBlack,
        ...look,
      });
      return result ?? 'dropped';
    } catch (error) {
      console.warn('[backseat] tick send failed:', error);
      return 'failed';
    }
  }

  private async sendClip(requestId: string): Promise<void> {
    const clip = await this.eyes.ask('clip');
    const webm = clip && (await toBase64(clip));
    await kez.backseatSaveClip(this.characterId, requestId, webm).catch((error) => {
      console.warn('[backseat] clip not saved:', error);
    });
  }
}

const decibels = (value?: number) => (value === undefined ? 'n/a' : `${value.toFixed(1)}dB`);

const dataUrlOf = async (picture: Blob) => `data:image/jpeg;base64,${await toBase64(picture)}`;
