import type { SpeechChunk, SpeechNotice, SpokenLine } from '#shared/voice/speech';
import { voicePitchRate } from '#shared/voice/voicePitch';
import { kez } from '../../link/kez';
import type { Lifetime } from '../../link/lifetime';
import { companionOf } from '../../stores/companions';
import { warm } from '../audio/pitchBus';
import type { AudioQueue, SpeechStream, SpeechStreamOptions } from '../audio/types';
import { nameOf } from './names';
import { createSentenceTts } from './sentenceTts';
import type { Saying } from './state';
import type { VoiceSetup } from './voiceSetup';
import { ttsNoticeText, voiceTroubleText } from './voiceTrouble';

/** A shorter line is there whole as soon as its beginning. */
const STREAM_MIN_CHARS = 24;
const MAX_HELD_LINES = 12;
/** Speech that nobody has asked for any more still arrives for a while. */
const MAX_EARLY_STREAMS = 32;

/** A line that waits until it may be spoken. */
interface HeldLine {
  line: SpokenLine;
  begin: () => void;
  options: LineOptions;
}

/** What else somebody wants to know of a line. */
export type LineOptions = Pick<SpeechStreamOptions, 'stale' | 'isEarly' | 'onDone'>;

interface Callbacks {
  /** Why a line can't be heard. */
  onFailure: (why: Saying) => void;
  /** A line, or a sentence of it, is there to be read instead. */
  onUnheard: (characterId: string, text: string) => void;
  /** Somebody speaks with another voice than hers, and why; maybe one made for another language. */
  onStandIn: (which: Saying, isForeign: boolean) => void;
}

/** Gives the companions of a call their voices, line by line in the order in which they speak. */
export class CompanionVoices {
  private setup: VoiceSetup = { bySentence: false, isMp3: false, unpitched: new Set() };
  /** Lines whose speech is still being made. */
  private making = 0;
  /** Lines that wait until they may be spoken; null once they may. */
  private held: HeldLine[] | null = [];
  private readonly streams = new Map<string, (chunk: SpeechChunk) => void>();
  /** What came before the answer that names its stream. */
  private readonly early = new Map<string, SpeechChunk[]>();
  private readonly noticed = new Set<string>();
  private readonly bySentence;

  private onHeld = () => {};
  /** A line waits to be spoken. */
  readonly firstHeld = new Promise<void>((resolve) => {
    this.onHeld = resolve;
  });

  constructor(
    private readonly life: Lifetime,
    private readonly queue: AudioQueue,
    private readonly callbacks: Callbacks,
  ) {
    this.bySentence = createSentenceTts(queue, kez.voiceTts, () => !life.isOver);
    life.atEnd(kez.onVoiceTtsChunk((chunk) => this.arrive(chunk)));
    life.atEnd(kez.onVoiceTtsNotice((notice) => this.noteOnce(notice)));
  }

  /** A line is playing, or its speech is on the way. */
  get busy(): boolean {
    return this.making > 0 || this.queue.speaking();
  }

  use(setup: VoiceSetup): void {
    this.setup = setup;
  }

  /** Gets what shifts voices ready if any of theirs needs it. Once there, it never rests entirely. */
  tune(characterIds: readonly string[]): void {
    if (characterIds.some((id) => this.rateOf(id) !== 1)) warm();
  }

  /** Keeps what the companions say from now on until `release`. */
  hold(): void {
    this.held ??= [];
  }

  release(isThere: (characterId: string) => boolean): void {
    const held = this.held ?? [];
    this.held = null;
    for (const { line, begin, options } of held) {
      if (isThere(line.characterId)) this.say(line, begin, options);
      else begin();
    }
  }

  /** Settles once the line begins, or is given up before that. */
  speak(line: SpokenLine, options: LineOptions = {}): Promise<void> {
    this.tune([line.characterId]);
    return new Promise((begin) => {
      if (!this.held) return this.say(line, begin, options);
      if (this.held.length < MAX_HELD_LINES) this.held.push({ line, begin, options });
      this.onHeld();
    });
  }

  private say(
    line: SpokenLine,
    begin: () => void,
    { stale, isEarly, onDone = () => {} }: LineOptions,
  ): void {
    const { characterId, text, more } = line;
    let hasBegun = false;
    let trouble: Saying | undefined;
    const onBegin = (isAudible: boolean, said = text) => {
      hasBegun = true;
      // It may break off, even where its beginning can be heard.
      if (trouble) this.callbacks.onFailure(trouble);
      if (!isAudible) this.callbacks.onUnheard(characterId, said);
      begin();
    };
    const onError = (error: unknown) => {
      trouble = () => voiceTroubleText(error, nameOf(characterId));
      // While others speak, nobody misses a line whose turn is still to come.
      if (hasBegun) this.callbacks.onFailure(trouble);
    };
    const rate = this.rateOf(characterId);
    const options = {
      more,
      stale,
      isEarly,
      onBegin,
      onDone: (completed: boolean) => {
        begin();
        onDone(completed);
      },
    };
    this.making++;
    if (this.setup.bySentence) {
      void this.bySentence(line, { ...options, rate, onError }).then(() => this.making--);
      return;
    }
    const streams = text.length >= STREAM_MIN_CHARS;
    const way = streams ? { sniff: !this.setup.isMp3 } : { blob: true };
    const slot = this.queue.enqueueStream(characterId, text, rate, { ...options, ...way });
    const made = streams ? this.stream(line, slot) : this.fetch(line, slot);
    made
      .catch((error) => {
        onError(error);
        slot.fail();
      })
      .finally(() => this.making--);
  }

  private async fetch(line: SpokenLine, slot: SpeechStream): Promise<void> {
    const clip = await this.life.during(kez.voiceTts(line));
    slot.push(clip);
    slot.end();
  }

  /** Settles once all of the line's speech has come. */
  private async stream(line: SpokenLine, slot: SpeechStream): Promise<void> {
    const { streamId } = await this.life.during(kez.voiceTtsStream(line));
    await new Promise<void>((resolve, reject) => {
      const take = (chunk: SpeechChunk) => {
        if ('chunk' in chunk) return slot.push(chunk.chunk);
        this.streams.delete(streamId);
        if ('error' in chunk) return reject(new Error(chunk.error));
        slot.end();
        resolve();
      };
      this.streams.set(streamId, take);
      const early = this.early.get(streamId) ?? [];
      this.early.delete(streamId);
      early.forEach(take);
    });
  }

  private arrive(chunk: SpeechChunk): void {
    const { streamId } = chunk;
    const take = this.streams.get(streamId);
    if (take) {
      take(chunk);
      return;
    }
    if (this.early.size >= MAX_EARLY_STREAMS) this.early.clear();
    this.early.set(streamId, [...(this.early.get(streamId) ?? []), chunk]);
  }

  private rateOf(characterId: string): number {
    const character = companionOf(characterId);
    return !character || this.setup.unpitched.has(characterId) ? 1 : voicePitchRate(character);
  }

  /** Another voice stood in: once is enough to know. */
  private noteOnce(notice: SpeechNotice): void {
    const { kind, characterId } = notice;
    const isLibrary = kind === 'library-voice-unavailable';
    const key = [
      kind,
      'reason' in notice ? notice.reason : '',
      isLibrary ? characterId : '',
    ].join();
    if (this.noticed.has(key)) return;
    this.noticed.add(key);
    if (isLibrary) {
      kez.track('library_voice_fallback', { surface: 'call', character_id: characterId });
    }
    this.callbacks.onStandIn(() => ttsNoticeText(notice), kind === 'substitute-pack');
  }
}
