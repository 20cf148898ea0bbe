import type { TickResult } from '#shared/backseat/session';
import type { SpokenTurn } from '#shared/calls';
import { type ChatLine, type ChatPush, type ChatTurnResult, GREETING } from '#shared/chatTurn';
import { codeOf } from '#shared/codedError';
import type { SpokenLine } from '#shared/voice/speech';
import { openBlockDialog } from '../../chatgpt/chatgptStore';
import { chatFailureLine, mayPass } from '../../errors/failureLine';
import { kez } from '../../link/kez';
import type { Lifetime } from '../../link/lifetime';
import { isLeftByGame } from '../../stores/gameAnswer';
import { talksInGame } from '../../stores/playing';
import type { Watcher } from '../../stores/sharing';
import type { LineOptions } from './companionVoices';
import { nameOf } from './names';
import { whoReacts } from './reactions';
import type { TranslatedText } from './state';
import { eyesOf, isWatching, screenLine } from './watching';

const RETRY_DELAYS_MS = [1500, 3000, 6000];
const FIRST_REACTION_MS = 300;
const NEXT_REACTION_MS = 450;
/** The companions' longest conversation with each other before the user must speak. */
const MAX_CHAIN = 16;

interface Callbacks {
  participants: () => readonly string[];
  /** Settles when the line starts or is dropped. */
  speak: (line: SpokenLine, options: LineOptions) => Promise<void>;
  /** Called when a companion wants to leave. */
  onGoodbye: (characterId: string) => void;
  /** Called when a companion has answered the user and wants to stay. */
  onStay: (characterId: string) => void;
  onReconnecting: (reconnecting: boolean) => void;
  /** Called with the reason for a missing answer, and with `null` after an answer. */
  onFailure: (reason: TranslatedText | null) => void;
  /** Called for the written line that each companion is still answering when the call ends. */
  onLineLeft: (line: PendingLine) => void;
}

/** A written line that a companion is answering. */
export interface PendingLine extends Pick<ChatLine, 'characterId' | 'id' | 'text' | 'replyTo'> {
  /** Missing until the line is sent again after an error. */
  answer?: Promise<ChatTurnResult> | undefined;
}

/** A companion's line that has been played. */
export interface SaidLine {
  characterId: string;
  text: string;
}

/** A line that the user said or wrote on the call. */
export type UserLine = Pick<ChatLine, 'text' | 'replyTo' | 'typed'> & {
  to?: string;
  /** When it was spoken; missing for written lines. */
  spokenAt?: NonNullable<Parameters<Watcher['hear']>[1]>;
};

/** How a companion has answered the user's line. "missing" includes answers from a game. */
type Answer = 'spoken' | 'silent' | 'missing';

/** Decides which companion answers whom in a call. */
export class Conversation {
  /** Increases when the conversation is interrupted: work for an earlier turn then stops. */
  private turn = 0;
  /** The turn in which the user's line waits for answers. */
  private askedTurn: number | null = null;
  /** The reasons for missing answers that the user has heard since their last line. */
  private readonly saidReasons = new Set<string>();
  /** The id of the line that each companion is answering. Her lines for other ids are dropped. */
  private readonly answering = new Map<string, string>();
  /** The latest written line that each companion is answering. */
  private readonly pendingLines = new Map<string, PendingLine>();
  /** Companions who have spoken in this turn. */
  private readonly speakers = new Set<string>();
  private latest: SaidLine | null = null;
  /** Settles when the other companions know the latest line. */
  private relayed: Promise<unknown> = Promise.resolve();
  private lastReactor: string | null = null;
  private pendingAnswers = 0;
  private pendingRetries = 0;
  /** Settles when all queued lines have started. */
  private allStarted: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {
    life.atEnd(kez.onChatMessage((push) => this.speakLine(push)));
    life.atEnd(() => this.pendingLines.forEach(callbacks.onLineLeft));
  }

  /** An answer is pending. */
  get busy(): boolean {
    return this.pendingAnswers > 0;
  }

  /** The user's last line isn't answered yet. */
  get isAnswering(): boolean {
    return this.askedTurn === this.turn;
  }

  /** Ends the companions' conversation. Returns those who may still be answering. */
  cut(): string[] {
    const answering = [...this.answering.keys()];
    this.turn++;
    this.answering.clear();
    this.speakers.clear();
    this.lastReactor = null;
    return answering;
  }

  /** Tells the other companions that one has joined. */
  announce(characterId: string): void {
    this.relayToOthers({ characterId, text: 'just joined the call.' });
  }

  /** Notes a line that is being played, and tells it to the other companions. */
  noteSaid(line: SaidLine): void {
    this.latest = line;
    this.relayToOthers(line);
  }

  /** Makes a companion greet the user. */
  async greet(characterId: string): Promise<void> {
    const turn = this.turn;
    this.answering.set(characterId, GREETING);
    const greeting = kez.voiceGreet(characterId, this.peersOf(characterId));
    const hasSpoken = await this.awaitTurn(characterId, greeting, (error) => {
      if (this.isWanted(turn, characterId)) this.fail(characterId, error);
    });
    if (hasSpoken) await this.react(turn, 0);
  }

  /**
   * Sends the user's line to the companions, and settles after their answers. `cutLine` is the line
   * that it has interrupted.
   */
  async say({ to, spokenAt, ...line }: UserLine, cutLine: SaidLine | null): Promise<void> {
    const turn = this.turn;
    this.askedTurn = turn;
    this.saidReasons.clear();
    const participants = this.callbacks.participants();
    const addressees = to ? [to] : participants;
    for (const id of participants) {
      if (!addressees.includes(id)) void this.relayLine(id, 'player', line.text);
    }
    const lineTo = (id: string) => ({
      ...line,
      interrupted: cutLine?.characterId === id ? { line: cutLine.text } : undefined,
    });
    const answers = await Promise.all(
      addressees.map((id): Promise<Answer> => {
        const answer = () => this.answer(turn, id, lineTo(id));
        // A quoted message is older than what is on the screen now.
        const eyes = line.replyTo ? null : eyesOf(id);
        return eyes
          ? this.askWatcher(id, line, eyes.hear(line.text, spokenAt ?? null), answer)
          : answer();
      }),
    );
    if (turn !== this.turn) return;
    const [first] = addressees;
    if (first && participants.length > 1 && !answers.some((answer) => answer !== 'silent')) {
      // Each companion may have left the answer to the others, so ask the first one again.
      const id = this.answering.get(first);
      answers.push(await this.answer(turn, first, { ...lineTo(first), isUnanswered: true }, id));
      if (turn !== this.turn) return;
    }
    this.askedTurn = null;
    if (answers.includes('spoken')) void this.react(turn, 0);
  }

  /** Makes a random companion start a conversation. Returns whether she has spoken. */
  async breakSilence(quietMs: number, awaitingAnswer: boolean): Promise<boolean> {
    const free = this.callbacks.participants().filter((id) => !talksInGame(id) && !isWatching(id));
    const characterId = free[Math.floor(Math.random() * free.length)];
    if (!characterId) return false;
    const turn = this.turn;
    const quietSeconds = Math.min(3600, Math.round(quietMs / 1000));
    const peers = this.peersOf(characterId);
    const id = this.expectAnswer(characterId);
    const nudge = kez.voiceIdleNudge({ characterId, id, quietSeconds, peers, awaitingAnswer });
    const hasSpoken = await this.awaitTurn(characterId, nudge);
    if (hasSpoken) void this.react(turn, 0);
    return hasSpoken && this.isWanted(turn, characterId);
  }

  /** Speaks a companion's line that belongs to this call. */
  private speakLine({ characterId, message, speech, answers }: ChatPush): void {
    const { role, voice, text } = message;
    if (!voice || role !== 'companion' || !this.isOnCall(characterId)) return;
    // Lines without `answers` come from elsewhere, such as a game.
    if (answers && answers !== this.answering.get(characterId)) return;
    this.speakers.add(characterId);
    const { prev, more } = speech ?? {};
    const { isLate, ...options } = screenLine(characterId, text, speech ?? {});
    if (isLate) return;
    const started = this.callbacks.speak({ characterId, text, prev, more }, options);
    this.allStarted = Promise.all([this.allStarted, started]);
  }

  /** Asks a companion who watches the screen. Uses `answer` if she has no picture of it. */
  private async askWatcher(
    characterId: string,
    { text, typed }: UserLine,
    watcherAnswer: ReturnType<Watcher['hear']>,
    answer: () => Promise<Answer>,
  ): Promise<Answer> {
    const id = this.expectAnswer(characterId);
    const looked = watcherAnswer.catch(() => null);
    // She sees nothing if the share is paused or has just ended.
    const isUnseen = (result: TickResult | null) => result === null || result === 'dropped';
    void looked.then((result) => {
      // The call has ended before she got the line.
      if (typed && this.life.isOver && isUnseen(result)) {
        this.callbacks.onLineLeft({ characterId, id, text });
      }
    });
    const result = await this.wait(looked);
    if (isUnseen(result)) return answer();
    if (result === 'failed') {
      const state = await kez.backseatGetState(characterId).catch(() => null);
      this.fail(characterId, new Error(state?.failure));
    } else if (result === 'spoke') this.callbacks.onFailure(null);
    return 'missing';
  }

  /** Makes a companion answer the user's line. */
  private async answer(
    turn: number,
    characterId: string,
    line: Pick<ChatLine, 'text' | 'replyTo' | 'typed' | 'interrupted' | 'isUnanswered'>,
    // Retries keep the id, so that the line is stored once.
    id = this.expectAnswer(characterId),
  ): Promise<Answer> {
    let isRetrying = false;
    const pending: PendingLine = { characterId, id, text: line.text, replyTo: line.replyTo };
    if (line.typed) this.pendingLines.set(characterId, pending);
    try {
      for (const delay of [...RETRY_DELAYS_MS, null]) {
        try {
          const voicePeers = this.peersOf(characterId);
          const sent = kez.chatSend({ characterId, id, ...line, voicePeers });
          pending.answer = sent;
          const { replies, endCall, routed } = await this.wait(sent);
          const askAgain = () => this.answer(turn, characterId, line, id);
          if (routed && replies.length === 0) void this.afterGame(turn, characterId, askAgain);
          if (endCall) this.callbacks.onGoodbye(characterId);
          else if (replies.length > 0 && !routed) this.callbacks.onStay(characterId);
          this.callbacks.onFailure(null);
          if (replies.length > 0) return 'spoken';
          return routed || endCall ? 'missing' : 'silent';
        } catch (error) {
          if (codeOf(error) === 'CHAT_ABORTED' || !this.isWanted(turn, characterId)) break;
          if (delay === null || !mayPass(error)) {
            this.fail(characterId, error);
            break;
          }
          // Further attempts may take a minute.
          if (isRetrying) this.fail(characterId, error);
          else this.retry(1);
          isRetrying = true;
          pending.answer = undefined;
          await this.life.sleep(delay);
          if (!this.isWanted(turn, characterId)) break;
        }
      }
      return 'missing';
    } finally {
      if (isRetrying) this.retry(-1);
      if (this.pendingLines.get(characterId) === pending) this.pendingLines.delete(characterId);
    }
  }

  /** Asks a companion again if her game has ended without answering the line. */
  private async afterGame(
    turn: number,
    characterId: string,
    answer: () => Promise<unknown>,
  ): Promise<void> {
    if (this.speakers.has(characterId) || !(await isLeftByGame(characterId))) return;
    if (this.isWanted(turn, characterId)) await answer();
  }

  /** Tells the user why there is no answer, aloud too: many callers don't look at the window. */
  private fail(characterId: string, error: unknown): void {
    openBlockDialog(codeOf(error) ?? '');
    this.callbacks.onFailure(() => chatFailureLine(error));
    const text = chatFailureLine(error);
    if (this.saidReasons.has(text)) return;
    this.saidReasons.add(text);
    void this.callbacks.speak({ characterId, text }, {});
  }

  private retry(change: 1 | -1): void {
    this.pendingRetries += change;
    this.callbacks.onReconnecting(this.pendingRetries > 0);
  }

  /** Lets another companion react to the last line once it has started. */
  private async react(turn: number, depth: number): Promise<void> {
    await this.life.during(this.allStarted);
    if (!this.latest || !this.isWanted(turn, this.latest.characterId)) return;
    const { characterId, text } = this.latest;
    const others = this.callbacks
      .participants()
      .filter((id) => id !== characterId && !talksInGame(id) && !isWatching(id))
      .map((id) => ({ id, name: nameOf(id) }));
    const next = depth + 1 < MAX_CHAIN ? whoReacts(text, others, this.lastReactor)?.id : undefined;
    if (!next) return;
    this.lastReactor = next;
    await this.life.sleep(depth === 0 ? FIRST_REACTION_MS : NEXT_REACTION_MS);
    await this.life.during(this.relayed);
    if (!this.isWanted(turn, next)) return;
    const turnRequest = {
      characterId: next,
      id: this.expectAnswer(next),
      speakerName: nameOf(characterId),
      peers: this.peersOf(next),
      depth: depth + 1,
    };
    if (await this.awaitTurn(next, kez.voiceCompanionTurn(turnRequest)))
      await this.react(turn, depth + 1);
  }

  /** Returns a new id. From now on, only this companion's answers to it are spoken. */
  private expectAnswer(characterId: string): string {
    const id = crypto.randomUUID();
    this.answering.set(characterId, id);
    return id;
  }

  /**
   * Waits for a companion's turn, and returns whether she has spoken. Her sentences arrive as
   * pushes. By default, errors are ignored, because the user doesn't expect these lines.
   */
  private async awaitTurn(
    characterId: string,
    spoken: Promise<SpokenTurn>,
    onError: (error: unknown) => void = () => {},
  ): Promise<boolean> {
    const { messages, endCall } = await this.wait(spoken).catch((error): SpokenTurn => {
      onError(error);
      return { messages: [] };
    });
    if (endCall) this.callbacks.onGoodbye(characterId);
    return messages.length > 0;
  }

  private wait<T>(answer: Promise<T>): Promise<T> {
    this.pendingAnswers++;
    return this.life.during(answer).finally(() => this.pendingAnswers--);
  }

  private isOnCall(characterId: string): boolean {
    return this.callbacks.participants().includes(characterId);
  }

  private isWanted(turn: number, characterId: string): boolean {
    return turn === this.turn && this.isOnCall(characterId);
  }

  private peersOf(characterId: string): string[] {
    return this.callbacks
      .participants()
      .filter((id) => id !== characterId)
      .map(nameOf);
  }

  private relayToOthers({ characterId, text }: SaidLine): void {
    const others = this.callbacks.participants().filter((id) => id !== characterId);
    this.relayed = Promise.all(others.map((id) => this.relayLine(id, nameOf(characterId), text)));
  }

  /** Ignore errors: a companion can talk without knowing every line. */
  private relayLine(characterId: string, from: string, text: string): Promise<void> {
    return kez.voiceObserve({ characterId, from, text }).catch(() => {});
  }
}
