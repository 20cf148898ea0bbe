import type { InterruptKind } from '#shared/calls';
import { codeOf } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { saysHush } from '#shared/stopWords';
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
import type { Dictation, Utterance } from '../hearing/types';
import type { UserLine } from './conversation';
import { startListening } from './listening';
import { nameOf } from './names';
import { isQuestion } from './silence';
import type { TranslatedText, VoiceState } from './state';
import { UserWords } from './userWords';
import { localSttText } from './voiceTrouble';
import { eyesOnScreen, isScreenShared } from './watching';

/** Stop waiting for a pause after this time: the voice may be a television. */
const MAX_LISTENING_MS = 60_000;

interface Callbacks {
  state: () => VoiceState;
  show: (change: Partial<VoiceState>) => void;
  /** Called with the reason why the user can't be heard, and with `null` once they can. */
  onTrouble: (
    what: 'microphone' | 'noise' | 'hearing' | 'recogniser',
    reason: TranslatedText | null,
  ) => void;
  onReady: () => void;
  onInterrupt: (kind: InterruptKind) => void;
  /** Stops the companions, because the user has interrupted them. */
  cutCompanions: () => void;
  /** A written line is being answered, and has priority. */
  isWritingAnswered: () => boolean;
  isBeingAnswered: () => boolean;
  say: (line: Pick<UserLine, 'text' | 'spokenAt'>) => void;
}

/** After a crash, the system's audio is back within this time. */
const AUDIO_RESTART_MS = 1000;

/** How often to test a failed recogniser, with half a second of silence. */
const RETEST_MS = 5000;
const SILENCE_SAMPLES = SAMPLE_RATE / 2;

const NOBODY_HEARS = () => t('[nobody can hear you now, but you can write]');

/** Turns the user's speech into lines, and hands them on at the next pause. */
export class UserVoice {
  private dictation: Dictation | null = null;
  /** Recent lines that the microphone may have picked up from the speakers. */
  private readonly audible = new AudibleLines();
  private isTalking = false;
  /** Speech recognition has failed, so there is nothing to wait for. */
  private isUnheard = false;
  private isTooLong = false;
  /** Something that the user said on this call was recognised. */
  private wasHeard = false;
  /** The companions may answer in a short pause of a user who has talked for very long. */
  private hasPaused = false;
  private cancelWait = () => {};
  private hasOfferedBackup = false;
  private cancelRetest = () => {};
  private readonly words: UserWords;

  constructor(
    private readonly life: Lifetime,
    private readonly queue: AudioQueue,
    private readonly callbacks: Callbacks,
  ) {
    this.words = new UserWords({
      isTooEarly: () => this.isTalking || callbacks.isWritingAnswered(),
      isBeingAnswered: callbacks.isBeingAnswered,
      isAnswerOpen: () => callbacks.isBeingAnswered() || queue.speaking(),
      isStop: (text) => this.isStop(text),
      say: (text, span) =>
        callbacks.say({ text, spokenAt: { ...span, ttsGapMs: this.audible.gapBefore(span) } }),
    });
    life.atEnd(() => this.dictation?.stop());
  }

  /** The user speaks or is being transcribed, and it is hardly a television. */
  get isHeard(): boolean {
    return this.isTalking && !this.isTooLong;
  }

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
        onUtterance: (text, utterance) => this.hear(text, utterance),
        answeredDb: () => this.words.answeredDb,
        onSpeechActive: (active) => {
          this.notePause(!active);
          if (active) {
            kez.voiceSttPrewarm().catch(() => {});
            eyesOnScreen()?.noticeSpeech();
          }
          callbacks.show({ userSpeaking: active && !callbacks.state().muted });
        },
        onWhisper: () => {
          if (!this.wasHeard) callbacks.onTrouble('microphone', NOBODY_HEARS);
        },
        onDrowned: (isDrowned) => callbacks.onTrouble('noise', isDrowned ? NOBODY_HEARS : null),
        onListening: (isListening) => {
          this.hasPaused = false;
          this.setTalking(isListening);
        },
        echoCheck: (heard) => this.audible.echoes(heard, eyesOnScreen()),
        userSpan: (heard) => this.audible.userSpan(heard, eyesOnScreen()),
        isNod: (text) => this.isNod(text),
        isStop: (text) => this.isStop(text),
        shareActive: isScreenShared,
        // Another microphone may be connected later.
        startsWithRing: callbacks.state().status === 'connecting',
        onBargeSuspect: () => {
          callbacks.onInterrupt('ducks');
          this.duckCompanions(true);
        },
        onBargeAbort: (reason) => {
          if (reason !== 'cancelled')
            callbacks.onInterrupt(reason === 'echo' ? 'echo_rejected' : reason);
          this.duckCompanions(false);
        },
        onBargeIn: () => {
          callbacks.onInterrupt('cuts');
          if (callbacks.state().speakingId) callbacks.onInterrupt('cut_lines');
          callbacks.cutCompanions();
        },
        onCloudSttFailure: (error) => this.onUnheard(error),
        onLocalSttOnly: (error) => {
          // Without an account or a key, the user hasn't chosen a better recogniser.
          if (codeOf(error) === 'VOICE_NO_SESSION') return;
          callbacks.onTrouble('recogniser', () => localSttText(error));
        },
        onLocalSttFailure: () => callbacks.onTrouble('hearing', NOBODY_HEARS),
        // Any answer proves that recognition works, even one without words.
        onCloudSttAnswer: () => {
          callbacks.onTrouble('recogniser', null);
          this.noteHeard();
        },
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

  /** Called when a companion is about to speak, and when all have finished. */
  noteSpeaking(speaking: boolean): void {
    this.dictation?.setHold(speaking);
    if (!speaking) this.audible.end();
  }

  /** Called when a companion's line starts; `null` for one that can't be played. */
  noteLine(text: string | null): void {
    if (text === null) {
      this.dictation?.setHold(false);
      return;
    }
    this.audible.begin(text);
    this.dictation?.armBargeGrace();
  }

  /** Sends the waiting words if there is a pause now. */
  handOn(): void {
    this.words.handOn();
  }

  /** Called when the offline recogniser was downloaded or the download failed. */
  async takeBackup(isThere: boolean): Promise<void> {
    const isHelping = isThere && (await this.dictation?.addSpare()) !== false;
    this.callbacks.show({ sttFallbackPrompt: !isHelping });
    this.callbacks.onTrouble('hearing', () =>
      isHelping
        ? t('[you can be heard again]')
        : t("The voice module couldn't be downloaded. Check your connection and try again."),
    );
  }

  /** Continues the call without a microphone, until one is connected. */
  private async awaitMicrophone(
    config: UserConfig | null,
    recognisers: Recognisers,
  ): Promise<void> {
    this.dictation = null;
    // Resume a companion who paused for the user: without a microphone, nothing else would.
    this.duckCompanions(false);
    this.callbacks.show({ userSpeaking: false });
    this.callbacks.onTrouble('noise', null);
    const none = new DOMException('', 'NotFoundError');
    this.callbacks.onTrouble('microphone', () => friendlyError(none));
    const nextChange = () =>
      new Promise((resolve) => {
        navigator.mediaDevices.addEventListener('devicechange', resolve, {
          once: true,
          signal: this.life.signal,
        });
      });
    let nextAttempt = Promise.race([nextChange(), this.life.sleep(AUDIO_RESTART_MS)]);
    for (;;) {
      await this.life.during(nextAttempt);
      // Watch for devices that are connected while this attempt runs.
      nextAttempt = nextChange();
      const isHeard = await this.listen(config, recognisers).then(
        () => true,
        () => false, // The new device isn't a microphone.
      );
      if (isHeard) return this.callbacks.onTrouble('microphone', null);
    }
  }

  private hear(text: string, utterance: Utterance): void {
    this.noteHeard();
    if (!this.wasHeard) this.callbacks.onTrouble('microphone', null);
    this.wasHeard = true;
    if (this.callbacks.state().status !== 'live' || isJunkTranscript(text)) return;
    // A nod needs no answer while a line plays or is shown.
    if (this.queue.speaking() && this.isNod(text)) return;
    this.words.hear(text, utterance);
  }

  /** "Yes" is a nod during a story, but an answer after a question. */
  private isNod(text: string): boolean {
    const { lines } = this.callbacks.state();
    return isNod(text) && !lines.slice(-2).some((line) => line.by && isQuestion(line.text));
  }

  private isStop(text: string): boolean {
    return saysHush(text, ...this.callbacks.state().participants.map(nameOf));
  }

  /** Keeps the companions quiet until the user has finished. */
  private setTalking(isTalking: boolean): void {
    this.cancelWait();
    this.isTalking = isTalking;
    this.isTooLong = false;
    if (isTalking) {
      this.cancelWait = this.life.after(MAX_LISTENING_MS, () => {
        this.isTooLong = true;
      });
    } else {
      // Send the words first: they replace what the companions would say next.
      this.handOn();
    }
    this.queue.wait(isTalking && !this.isUnheard && !this.callbacks.isWritingAnswered());
  }

  /** If the user has talked for very long, let the companions answer in any short pause. */
  private notePause(isPause: boolean): void {
    if (isPause ? !this.isTooLong : !this.hasPaused) return;
    this.hasPaused = isPause;
    this.setTalking(!isPause);
  }

  /** Pauses or resumes the companion who is speaking. */
  private duckCompanions(on: boolean): void {
    this.queue.duck(on);
    if (on) this.audible.pause();
    else this.audible.resume();
  }

  /** Tells the user that speech recognition has failed. */
  private onUnheard(error: unknown): void {
    this.isUnheard = true;
    this.queue.wait(false);
    const needsAccount = codeOf(error) === 'VOICE_NO_SESSION';
    this.callbacks.onTrouble('hearing', () => {
      if (needsAccount) return friendlyError(error);
      return isOutOfReach(error)
        ? t('[no connection: you can be heard once it is back]')
        : NOBODY_HEARS();
    });
    if (needsAccount) return;
    this.retest();
    if (this.hasOfferedBackup) return;
    this.hasOfferedBackup = true;
    this.callbacks.show({ sttFallbackPrompt: true });
  }

  private noteHeard(): void {
    this.isUnheard = false;
    this.cancelRetest();
    this.callbacks.onTrouble('hearing', null);
  }

  /** Tests the recogniser, and clears the notice once it works. */
  private retest(): void {
    this.cancelRetest();
    this.cancelRetest = this.life.after(RETEST_MS, async () => {
      const pcm = new Float32Array(SILENCE_SAMPLES);
      const answer = await this.life.during(kez.voiceStt({ pcm }).catch(() => null));
      if (answer && !('unavailable' in answer)) this.noteHeard();
      else this.retest();
    });
  }
}
