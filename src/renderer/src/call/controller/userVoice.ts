import type { InterruptKind } from '#shared/calls';
import { codeOf } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { isOutOfReach } from '../../errors/failureLine';
import { t } from '../../i18n/lang';
import { kez } from '../../link/kez';
import type { Lifetime } from '../../link/lifetime';
import { friendlyError } from '../audio/callErrors';
import type { AudioQueue } from '../audio/types';
import { AudibleLines } from '../hearing/echoCheck';
import { isJunkTranscript } from '../hearing/junk';
import { SAMPLE_RATE } from '../hearing/microphone';
import { isNod } from '../hearing/nods';
import type { Recognisers } from '../hearing/sttPolicy';
import type { Dictation, Span } from '../hearing/types';
import type { UserLine } from './conversation';
import { startListening } from './listening';
import { isQuestion } from './silence';
import type { Saying, VoiceState } from './state';
import { UserWords } from './userWords';
import { eyesOnScreen, isScreenShared } from './watching';

/** A voice that still goes on after this time may be a television, and isn't heard out. */
const LISTENS_FOR_MS = 60_000;

interface Callbacks {
  state: () => VoiceState;
  show: (change: Partial<VoiceState>) => void;
  /** Why the user can't be heard; null once they can. */
  onTrouble: (what: 'microphone' | 'hearing', why: Saying | null) => void;
  /** The microphone is open. */
  onReady: () => void;
  onInterrupt: (kind: InterruptKind) => void;
  /** The user has talked over the companions, who stop. */
  cutCompanions: () => void;
  /** Something that the user wrote is being answered, which comes first. */
  isWritingAnswered: () => boolean;
  isBeingAnswered: () => boolean;
  say: (line: Pick<UserLine, 'text' | 'said'>) => void;
}

/** So soon after it broke down, the system's sound has started anew. */
const SOUND_BACK_MS = 1000;

/** How often the recogniser is asked whether it is back, with half a second of silence. */
const ASK_AGAIN_MS = 5000;
const SILENCE_SAMPLES = SAMPLE_RATE / 2;

/** What the user says aloud in a call: it is heard, understood, and handed on when there is a pause. */
export class UserVoice {
  private dictation: Dictation | null = null;
  /** What could be heard lately, and the microphone may have picked up. */
  private readonly audible = new AudibleLines();
  private isTalking = false;
  private isTooLong = false;
  private cancelWait = () => {};
  private hasOfferedBackup = false;
  private cancelAsking = () => {};
  private readonly words: UserWords;

  constructor(
    private readonly life: Lifetime,
    private readonly queue: AudioQueue,
    private readonly callbacks: Callbacks,
  ) {
    this.words = new UserWords({
      isTooEarly: () => this.isTalking || callbacks.isWritingAnswered(),
      isBeingAnswered: callbacks.isBeingAnswered,
      say: (text, span) =>
        callbacks.say({ text, said: { ...span, ttsGapMs: this.audible.gapBefore(span) } }),
    });
    life.atEnd(() => this.dictation?.stop());
  }

  /** The user speaks, or their words are still being recognised, and it is no television. */
  get isHeard(): boolean {
    return this.isTalking && !this.isTooLong;
  }

  /** Opens the microphone. */
  async listen(config: UserConfig | null, recognisers: Recognisers): Promise<void> {
    const { callbacks } = this;
    const dictation = await this.life.during(
      startListening(config, recognisers, {
        signal: this.life.signal,
        onMicReady: callbacks.onReady,
        onMicLost: () => void this.awaitMicrophone(config, recognisers),
        onStatus: (status, detail) =>
          callbacks.show({
            connectingDetail: status === 'loading-model' ? (detail ?? null) : null,
          }),
        onUtterance: (text, span) => this.hear(text, span),
        onSpeechActive: (active) => {
          this.notePause(!active);
          if (active) {
            kez.voiceSttPrewarm().catch(() => {});
            eyesOnScreen()?.noticeSpeech();
          }
          callbacks.show({ userSpeaking: active && !callbacks.state().muted });
        },
        onListening: (isListening) => this.letFinish(isListening),
        echoCheck: (heard) => this.audible.echoes(heard, eyesOnScreen()),
        isNod: (text) => this.isNod(text),
        shareActive: isScreenShared,
        onBargeSuspect: () => {
          callbacks.onInterrupt('ducks');
          this.hush(true);
        },
        onBargeAbort: (reason) => {
          if (reason !== 'cancelled')
            callbacks.onInterrupt(reason === 'echo' ? 'echo_rejected' : reason);
          this.hush(false);
        },
        onBargeIn: () => {
          callbacks.onInterrupt('cuts');
          if (callbacks.state().speakingId) callbacks.onInterrupt('cut_lines');
          callbacks.cutCompanions();
        },
        onCloudSttFailure: (error) => this.onUnheard(error),
        // Who is told that nobody hears them won't say a word to find out.
        onCloudSttAnswer: () => this.noteHeard(),
      }),
    );
    dictation.setMuted(callbacks.state().muted);
    dictation.setHold(this.queue.speaking());
    this.dictation = dictation;
  }

  setMuted(muted: boolean): void {
    this.dictation?.setMuted(muted);
    if (muted) this.callbacks.show({ userSpeaking: false });
  }

  /** A companion is about to speak, or nobody does any more. */
  noteSpeaking(speaking: boolean): void {
    this.dictation?.setHold(speaking);
    if (!speaking) this.audible.end();
  }

  /** Her line can be heard from now on, also by the microphone; null for one that can't. */
  noteLine(text: string | null): void {
    if (text === null) {
      this.dictation?.setHold(false);
      return;
    }
    this.audible.begin(text);
    this.dictation?.armBargeGrace();
  }

  /** There may be a pause now for what was heard meanwhile. */
  handOn(): void {
    this.words.handOn();
  }

  /** The recogniser that needs no connection has been loaded, or couldn't be. */
  async takeBackup(isThere: boolean): Promise<void> {
    const helps = isThere && (await this.dictation?.addSpare()) !== false;
    this.callbacks.show({ sttFallbackPrompt: !helps });
    this.callbacks.onTrouble('hearing', () =>
      helps
        ? t('[you can be heard again]')
        : t("The voice module couldn't be downloaded. Check your connection and try again."),
    );
  }

  /** The call goes on without a microphone, until there is one again. */
  private async awaitMicrophone(
    config: UserConfig | null,
    recognisers: Recognisers,
  ): Promise<void> {
    this.dictation = null;
    // Nobody can say any more whether it was the user who made her pause.
    this.hush(false);
    this.callbacks.show({ userSpeaking: false });
    const none = new DOMException('', 'NotFoundError');
    this.callbacks.onTrouble('microphone', () => friendlyError(none));
    const nextChange = () =>
      new Promise((resolve) => {
        navigator.mediaDevices.addEventListener('devicechange', resolve, {
          once: true,
          signal: this.life.signal,
        });
      });
    let sign = Promise.race([nextChange(), this.life.sleep(SOUND_BACK_MS)]);
    for (;;) {
      await this.life.during(sign);
      // What is plugged in while this one is asked for counts as well.
      sign = nextChange();
      const isHeard = await this.listen(config, recognisers).then(
        () => true,
        () => false, // What was plugged in is no microphone.
      );
      if (isHeard) return this.callbacks.onTrouble('microphone', null);
    }
  }

  private hear(text: string, span: Span): void {
    this.noteHeard();
    if (this.callbacks.state().status !== 'live' || isJunkTranscript(text)) return;
    // While a line is shown to be read, nobody has to pause for a nod.
    if (this.queue.speaking() && this.isNod(text)) return;
    this.words.hear(text, span);
  }

  /** "Yes" is a nod in the middle of a story, and an answer to a question. */
  private isNod(text: string): boolean {
    const { lines } = this.callbacks.state();
    return isNod(text) && !lines.slice(-2).some((line) => line.by && isQuestion(line.text));
  }

  /** Whoever has something to say waits until the user has finished. */
  private letFinish(isTalking: boolean): void {
    this.cancelWait();
    this.isTalking = isTalking;
    this.isTooLong = false;
    if (isTalking) {
      this.cancelWait = this.life.after(LISTENS_FOR_MS, () => {
        this.isTooLong = true;
      });
    } else {
      // Hand on the words first: they replace what the companions would say next.
      this.handOn();
    }
    this.queue.wait(isTalking && !this.callbacks.isWritingAnswered());
  }

  /** After a long time, a pause is enough to answer in, unless the user goes on at once. */
  private notePause(isPause: boolean): void {
    if (isPause ? this.isTooLong : !this.isTalking) this.letFinish(!isPause);
  }

  /** Has a companion pause, or go on where she was. */
  private hush(on: boolean): void {
    this.queue.duck(on);
    if (on) this.audible.pause();
    else this.audible.resume();
  }

  /** The user has said something, and nobody could listen. */
  private onUnheard(error: unknown): void {
    const needsAccount = codeOf(error) === 'VOICE_NO_SESSION';
    this.callbacks.onTrouble('hearing', () => {
      if (needsAccount) return friendlyError(error);
      return isOutOfReach(error)
        ? t('[no connection: you can be heard once it is back]')
        : t('[nobody can hear you now, but you can write]');
    });
    if (needsAccount) return;
    this.askAgain();
    if (this.hasOfferedBackup) return;
    this.hasOfferedBackup = true;
    this.callbacks.show({ sttFallbackPrompt: true });
  }

  private noteHeard(): void {
    this.cancelAsking();
    this.callbacks.onTrouble('hearing', null);
  }

  /** Takes the notice back once the recogniser answers. */
  private askAgain(): void {
    this.cancelAsking();
    this.cancelAsking = this.life.after(ASK_AGAIN_MS, async () => {
      const pcm = new Float32Array(SILENCE_SAMPLES);
      const answer = await this.life.during(kez.voiceStt({ pcm }).catch(() => null));
      if (answer && !('unavailable' in answer)) this.noteHeard();
      else this.askAgain();
    });
  }
}
