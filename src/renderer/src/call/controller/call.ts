import { backseatReasonForCallEnd } from '#shared/backseat/reasons';
import type { CallEndReason } from '#shared/calls';
import type { UserConfig } from '#shared/config';
import { useLangStore } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { Lifetime } from '../../link/lifetime';
import { isInGame } from '../../stores/companions';
import { usePreferences } from '../../stores/preferences';
import { callSetupFailureProps, friendlyError } from '../audio/callErrors';
import { keepAwake } from '../audio/context';
import { isRefusal, micPreflight } from '../audio/micAccess';
import { createAudioQueue } from '../audio/queue';
import {
  playConnectedChime,
  playHangUpChime,
  playMuteClick,
  startAmbience,
  startRingtone,
} from '../audio/sounds';
import { createVoiceReplyClock } from '../hearing/replyClock';
import type { Recognisers } from '../hearing/sttPolicy';
import { Attendance } from './attendance';
import { CompanionVoices } from './companionVoices';
import { Conversation, type PendingLine, type SaidLine, type UserLine } from './conversation';
import { Goodbyes } from './goodbyes';
import { recognisersFor } from './listening';
import { Presence } from './presence';
import { Silence } from './silence';
import type { CallLine, MicBlocked, TranslatedText, VoiceState } from './state';
import { UserVoice } from './userVoice';
import { voiceSetupFor } from './voiceSetup';
import { closeEyes, interruptWatcher, isScreenShared, onShareEnd } from './watching';

const MIN_RING_MS = 1300;
/** Ring after this time even if the microphone isn't open yet. */
const RING_WITHOUT_MIC_MS = 600;
const GREETING_READY_CAP_MS = 5000;
const CONNECT_SPEAK_DELAY_MS = 1000;
const INTRO_HOLD_CAP_MS = 8000;
const MAX_LINES = 100;
const MAX_CUT_AGE_MS = 20_000;

interface Store {
  getState: () => VoiceState;
  setState: (change: Partial<VoiceState>) => void;
}

type Trouble = 'microphone' | 'noise' | 'hearing' | 'recogniser' | 'answer' | 'voice' | 'stand-in';

/** One call, from dialling to its end. Owns the microphone, the voices and all timers. */
export class Call {
  private readonly life = new Lifetime();
  private readonly attendance = new Attendance();
  private readonly clock = createVoiceReplyClock(
    (sample) => kez.track('reply_latency', { ...sample }),
    () => performance.now(),
  );
  private readonly queue = createAudioQueue(
    (speaking, _, text) => this.onSpeakingChange(speaking, text),
    (characterId, text) => this.onAudible(characterId, text),
  );
  private readonly voices = new CompanionVoices(this.life, this.queue, {
    onFailure: (reason) => {
      this.setTrouble('voice', reason);
      this.show({ readsAlong: true });
    },
    onUnheard: (characterId, text) => this.onUnheard(characterId, text),
    onStandIn: (reason, isForeign) => {
      this.setTrouble('stand-in', reason);
      if (!isForeign) return;
      this.isForeign = true;
      this.show({ readsAlong: true });
    },
  });
  private readonly talk = new Conversation(this.life, {
    participants: () => this.state.participants,
    speak: (line, options) => {
      this.clock.lineQueued();
      const lineStart = this.voices.speak(line, options);
      this.reportUnheard();
      return lineStart;
    },
    onGoodbye: (characterId) => void this.goodbyes.say(characterId),
    onStay: (characterId) => {
      if (this.goodbyes.cancel(characterId)) this.attendance.stay(characterId);
    },
    onReconnecting: (reconnecting) => this.show({ reconnecting }),
    onFailure: (reason) => {
      if (reason) this.clock.failed(this.utterances);
      this.setTrouble('answer', reason);
    },
    onLineLeft: (line) => this.onLineLeft(line),
  });
  private readonly user = new UserVoice(this.life, this.queue, {
    state: () => this.state,
    show: (change) => this.show(change),
    onTrouble: (what, reason) => this.setTrouble(what, reason),
    onReady: () => this.ring(),
    onInterrupt: this.attendance.noteInterrupt,
    cutCompanions: () => {
      this.noteCutLine();
      this.cutCompanions();
    },
    isWritingAnswered: () => this.pendingWritten > 0,
    isBeingAnswered: () => this.talk.isAnswering,
    say: (line) => void this.say(line),
  });
  private readonly silence = new Silence(this.life, {
    isBusy: () => this.voices.busy || this.talk.busy || this.state.userSpeaking,
    isWelcome: () => usePreferences.getState().call_convo_starters,
    nudge: (quietMs, awaitingAnswer) => this.talk.breakSilence(quietMs, awaitingAnswer),
    onSlept: (ms) => this.excludeSleep(ms),
  });
  private readonly goodbyes = new Goodbyes(this.life, {
    isGroup: () => this.state.participants.length > 1,
    isSpeaking: (characterId) => this.queue.speaking(characterId),
    isHeldUp: (characterId) =>
      this.user.isHeard ||
      this.talk.isAnswering ||
      (this.queue.speaking(characterId) && this.state.speakingId !== characterId),
    onLeave: (characterId) => this.remove(characterId, 'companion_hangup'),
  });
  private readonly presence = new Presence(this.life, {
    show: (seconds) =>
      this.show({ inactivityPrompt: seconds !== null, inactivitySecondsLeft: seconds ?? 0 }),
    onGone: () => this.hangUp('inactivity'),
    isPresent: isScreenShared,
    isPlaying: () => this.state.participants.some(isInGame),
    restedMs: () => kez.voiceInputRestedMs().catch(() => 0),
  });

  /** The last line that was heard of each companion since the user spoke. */
  private readonly lastHeard = new Map<string, string>();
  /** The line that the user's voice has interrupted, until their next line is sent. */
  private cutLine: (SaidLine & { at: number }) | null = null;
  private utterances = 0;
  /** The number of written lines that are still being answered. */
  private pendingWritten = 0;
  /** Current problems, the latest last. */
  private readonly troubles = new Map<Trouble, TranslatedText>();
  /** A voice for another language speaks. */
  private isForeign = false;
  private stopRing = () => {};
  private stopAmbience = () => {};
  private isRinging = false;
  private cancelHold = () => {};

  constructor(
    private readonly store: Store,
    /** Ends this call and resets the store. */
    private readonly hangUp: (reason: CallEndReason) => void,
    private onLineLeft: (line: PendingLine) => void,
  ) {
    this.queue.setOutputMuted(this.state.deafened);
    if (this.state.introHold) this.setIntroHold(true);
    this.life.atEnd(keepAwake());
    this.life.atEnd(useLangStore.subscribe(() => this.showTrouble()));
    this.life.atEnd(() => this.queue.stop());
    this.life.atEnd(() => this.clock.end());
    this.life.atEnd(() => this.stopRing());
    this.life.atEnd(() => this.stopAmbience());
    // While the screen was shared, the user was present.
    this.life.atEnd(onShareEnd(() => this.notePresence(true)));
    this.life.atEnd(
      kez.onVoiceCallEnded(({ characterId }) => {
        if (this.state.participants.includes(characterId)) void this.goodbyes.say(characterId);
      }),
    );
  }

  private get state(): VoiceState {
    return this.store.getState();
  }

  private show(change: Partial<VoiceState>): void {
    if (!this.life.isOver) this.store.setState(change);
  }

  /** Rings, connects, and lets the first companion speak. */
  async dial(characterId: string): Promise<void> {
    const access = await this.life.during(micPreflight(kez.platform));
    if (access !== 'ok') {
      const restricted = access === 'restricted';
      const refusal = new DOMException('', 'NotAllowedError');
      return this.giveUp(refusal, { characterId, restricted, needsRestart: false });
    }
    const hasRung = this.life.sleep(MIN_RING_MS);
    this.life.after(RING_WITHOUT_MIC_MS, () => this.ring());
    for (const id of this.state.participants) this.attendance.ring(id);
    void this.talk.greet(characterId);

    const config = await this.life.during(kez.getConfig().catch(() => null));
    const recognisers = await this.life.during(recognisersFor(config));
    void this.chooseVoices(config);
    try {
      await this.user.listen(config, recognisers);
    } catch (error) {
      return this.fail(characterId, error, recognisers);
    }
    await hasRung;
    await Promise.race([this.voices.firstHeld, this.life.sleep(GREETING_READY_CAP_MS)]);
    await this.goLive();
  }

  add(characterId: string): void {
    const { participants, status } = this.state;
    this.show({ participants: [...participants, characterId] });
    this.voices.tune([characterId]);
    if (status === 'live') {
      this.attendance.connect(characterId);
      this.introduce(characterId);
    } else this.attendance.ring(characterId);
  }

  remove(characterId: string, reason: CallEndReason): void {
    const participants = this.state.participants.filter((id) => id !== characterId);
    if (participants.length === 0) {
      this.hangUp(reason);
      return;
    }
    closeEyes(characterId, 'companion_left');
    this.attendance.leave(characterId, reason);
    this.show({ participants, callCharacterId: participants[0] ?? null });
    if (this.state.speakingId === characterId) this.show({ speaking: false, speakingId: null });
  }

  end(reason: CallEndReason): void {
    const { participants } = this.state;
    // The profile is closing, and the next one must not get its lines.
    if (reason === 'scope_reset') this.onLineLeft = () => {};
    this.leaveUnsaid(this.queue.clear());
    this.life.end();
    if (participants.length > 0) playHangUpChime();
    for (const characterId of participants) {
      closeEyes(characterId, backseatReasonForCallEnd(reason));
      this.attendance.leave(characterId, reason);
    }
  }

  interrupt(): void {
    if (this.state.status !== 'live') return;
    this.attendance.noteInterrupt('manual');
    this.cutCompanions();
  }

  setMuted(muted: boolean): void {
    this.user.setMuted(muted);
    playMuteClick(muted);
  }

  setDeafened(deafened: boolean): void {
    this.queue.setOutputMuted(deafened);
    if (this.state.status === 'live') this.updateAmbience();
    playMuteClick(deafened);
  }

  /** Delays the companions' first words until the screen has introduced them. */
  setIntroHold(introHold: boolean): void {
    this.cancelHold();
    this.show({ introHold });
    if (introHold) {
      this.voices.hold();
      this.cancelHold = this.life.after(INTRO_HOLD_CAP_MS, () => this.setIntroHold(false));
    } else if (this.state.status === 'live') this.releaseVoices();
  }

  takeBackup = (isThere: boolean): Promise<void> => this.user.takeBackup(isThere);

  /** Notes that the user is there. `isCertain` excludes what a television can do. */
  notePresence(isCertain: boolean): void {
    if (this.state.status === 'live') this.presence.note(isCertain);
  }

  /** Handles a line that the user said or wrote on the call. */
  async say(line: UserLine): Promise<void> {
    const { text, typed = false } = line;
    const utterance = ++this.utterances;
    const path = this.state.participants.some(isInGame) ? 'in_game' : 'app';
    this.notePresence(typed);
    this.silence.noteAnswer();
    this.addLine({ by: null, text });
    this.show({ lastHeard: text, awaitsAnswer: true, ...(typed && { readsAlong: true }) });
    this.clock.utterance(utterance, path);
    if (typed) this.pendingWritten++;
    // Let the current sentence finish, and drop the rest in favour of the answer.
    this.leaveUnsaid(this.queue.skip());
    // Don't wait for a pause: a user who writes isn't speaking.
    if (typed) this.queue.wait(false);
    await this.talk.say(line, this.takeCutLine(line.spokenAt));
    if (typed) this.pendingWritten--;
    if (path === 'app') this.clock.settled(utterance);
    // The companions may have chosen not to answer.
    if (utterance === this.utterances && !this.voices.busy) this.show({ awaitsAnswer: false });
    this.handOnUserWords();
  }

  /** Sends what the user said during the answer, once that has been played. */
  private handOnUserWords(): void {
    if (!this.queue.speaking()) this.user.handOn();
  }

  private async chooseVoices(config: UserConfig | null): Promise<void> {
    const key = kez.voiceElevenKeyStatus().catch(() => ({ present: false }));
    const { present } = await this.life.during(key);
    this.voices.use(voiceSetupFor(config, present));
  }

  private ring(): void {
    if (this.life.isOver || this.isRinging || this.state.status !== 'connecting') return;
    this.isRinging = true;
    this.stopRing = startRingtone();
    this.voices.tune(this.state.participants);
  }

  private async goLive(): Promise<void> {
    const { participants } = this.state;
    for (const characterId of participants) this.attendance.connect(characterId);
    this.stopRing();
    if (!this.state.deafened) playConnectedChime();
    this.show({ status: 'live', connectingDetail: null, liveAt: Date.now() });
    this.updateAmbience();
    this.silence.watch();
    this.presence.note(true);
    void this.presence.watchInput();
    for (const characterId of participants.slice(1)) this.introduce(characterId);
    await this.life.sleep(CONNECT_SPEAK_DELAY_MS);
    if (!this.state.introHold) this.releaseVoices();
  }

  /** Removes the time for which the computer slept from the call. */
  private excludeSleep(ms: number): void {
    this.attendance.excludeTime(ms);
    this.show({ liveAt: (this.state.liveAt ?? 0) + ms });
    this.presence.wake();
  }

  /** Announces a companion who joins a running call, and lets her greet. */
  private introduce(characterId: string): void {
    this.talk.announce(characterId);
    void this.talk.greet(characterId);
  }

  private releaseVoices(): void {
    this.voices.release((characterId) => this.state.participants.includes(characterId));
  }

  private updateAmbience(): void {
    this.stopAmbience();
    this.stopAmbience = this.state.deafened ? () => {} : startAmbience();
  }

  private noteCutLine(): void {
    const { speakingId } = this.state;
    const text = speakingId && this.lastHeard.get(speakingId);
    this.cutLine = text ? { characterId: speakingId, text, at: Date.now() } : null;
  }

  /** Returns the companion's line that the user interrupted with these words. */
  private takeCutLine(spokenAt: UserLine['spokenAt']): SaidLine | null {
    const { cutLine } = this;
    this.cutLine = null;
    if (!cutLine || !spokenAt || spokenAt.t0 > cutLine.at) return null;
    return Date.now() - cutLine.at > MAX_CUT_AGE_MS ? null : cutLine;
  }

  private cutCompanions(): void {
    interruptWatcher();
    for (const id of this.state.participants.filter(isInGame)) {
      kez.interruptInGame(id).catch(() => {});
    }
    this.leaveUnsaid(this.queue.clear());
    this.show({ lastSpoken: '', lastSpokenId: null, awaitsAnswer: false });
  }

  /** Ends what the companions were saying. Tells those in `unheard` how far the user heard them. */
  private leaveUnsaid(unheard: ReadonlySet<string>): void {
    for (const characterId of new Set([...unheard, ...this.talk.cut()])) {
      const isUnheard = unheard.has(characterId);
      const line = this.lastHeard.get(characterId) ?? '';
      kez.voiceCutOff({ characterId, ...(isUnheard && { heard: line }) }).catch(() => {});
    }
    this.lastHeard.clear();
  }

  private onSpeakingChange(speaking: boolean, text = ''): void {
    this.user.noteSpeaking(speaking);
    if (speaking) this.silence.noteLine(text);
    else {
      this.show({ speaking: false, speakingId: null });
      this.reportUnheard();
      // Wait for the queue to finish its current change.
      this.life.after(0, () => this.handOnUserWords());
    }
  }

  /** Reports who would be cut off if the window closed: the main process then tells them. */
  private reportUnheard(): void {
    const unheard = this.state.participants.filter((id) => this.queue.speaking(id));
    const cuts = unheard.map((characterId) => ({
      characterId,
      heard: this.lastHeard.get(characterId) ?? '',
    }));
    kez.voiceUnheard(cuts).catch(() => {});
  }

  private onAudible(characterId: string, text: string): void {
    this.showLine(characterId, text, this.state.deafened || this.isForeign);
    this.user.noteLine(text);
    this.clock.audible();
    this.setTrouble('voice', null);
  }

  private onUnheard(characterId: string, text: string): void {
    this.showLine(characterId, text, true);
    this.user.noteLine(null);
  }

  private showLine(characterId: string, text: string, isUnheard: boolean): void {
    const spoken = text ? { lastSpoken: text, lastSpokenId: characterId } : {};
    this.show({ speaking: true, speakingId: characterId, awaitsAnswer: false, ...spoken });
    if (!text) return;
    this.addLine({ by: characterId, text, isUnheard });
    this.lastHeard.set(characterId, text);
    this.reportUnheard();
    this.talk.noteSaid({ characterId, text });
  }

  private addLine(line: Omit<CallLine, 'at'>): void {
    const { lines } = this.state;
    const at = (lines.at(-1)?.at ?? 0) + 1;
    this.show({ lines: [...lines, { ...line, at }].slice(-MAX_LINES) });
  }

  /** Sets or clears the notice about one kind of problem. */
  private setTrouble(where: Trouble, reason: TranslatedText | null): void {
    this.troubles.delete(where);
    if (reason) this.troubles.set(where, reason);
    this.showTrouble();
  }

  private showTrouble(): void {
    this.show({ callNotice: [...this.troubles.values()].at(-1)?.() ?? '' });
  }

  private async fail(characterId: string, error: unknown, recognisers: Recognisers): Promise<void> {
    kez.track('surface_error', {
      surface: 'voice',
      error_class: 'call_setup_failed',
      character_id: characterId,
      ...callSetupFailureProps(error),
      stt_local: recognisers.localModel,
      stt_engine: recognisers.localEngine,
    });
    if (!isRefusal(error)) return this.giveUp(error, null);
    const status = await this.life.during(kez.permissionsStatus('mic').catch(() => 'unknown'));
    const isMac = kez.platform === 'darwin';
    this.giveUp(error, {
      characterId,
      restricted: isMac && status === 'restricted',
      needsRestart: isMac && status === 'granted',
    });
  }

  /** Ends a call that couldn't start, and shows why. */
  private giveUp(reason: unknown, micBlocked: MicBlocked | null): void {
    for (const id of this.state.participants) this.attendance.leave(id);
    this.show({
      participants: [],
      callCharacterId: null,
      connectingDetail: null,
      status: 'error',
      error: friendlyError(reason),
      micBlocked,
    });
    this.life.end();
  }
}
