import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import { type ChatLine, type ChatPush, GREETING } from '#shared/chatTurn';
import { codeOf } from '#shared/codedError';
import type { SpokenLine } from '#shared/voice/speech';
import { openBlockDialog } from '../../chatgpt/chatgptStore';
import { chatFailureLine, mayPass } from '../../errors/failureLine';
import { kez } from '../../link/kez';
import type { Lifetime } from '../../link/lifetime';
import { isLeftByGame } from '../../stores/gameAnswer';
import { talksInGame } from '../../stores/playing';
import type { Watcher } from '../../stores/sharing';
import type { SpeechStreamOptions } from '../audio/types';
import type { Cut } from '../hearing/cutTracker';
import { nameOf } from './names';
import { whoReacts } from './reactions';
import type { Saying } from './state';
import { eyesOf, isWatching, screenLine } from './watching';

const RETRY_DELAYS_MS = [1500, 3000, 6000];
const FIRST_REACTION_MS = 300;
const NEXT_REACTION_MS = 450;
/** Companions talk to each other for so long at most before the user says something. */
const MAX_CHAIN = 16;

interface Callbacks {
  participants: () => readonly string[];
  /**
   * What a companion still has to say of an earlier turn, she leaves out. Settles once the line
   * begins, or won't.
   */
  speak: (
    line: SpokenLine,
    turn: number,
    options: Pick<SpeechStreamOptions, 'stale' | 'onDone'>,
  ) => Promise<void>;
  /** A companion wants to leave. */
  onGoodbye: (characterId: string) => void;
  onReconnecting: (reconnecting: boolean) => void;
  /** Why nobody answers; null once somebody does. */
  onFailure: (why: Saying | null) => void;
}

/** What the user says in the call; a line that is written to one companion has an addressee. */
export type UserLine = Pick<ChatLine, 'text' | 'replyTo' | 'typed'> & {
  to?: string;
  cut?: Cut;
  /** When it was said aloud. */
  said?: NonNullable<Parameters<Watcher['hear']>[1]>;
};

interface Answer {
  characterId: string;
  lines: string[];
}

const textsOf = (messages: readonly ChatMessage[]) => messages.map(({ text }) => text);

/** Who says what to whom in a call. */
export class Conversation {
  /** Goes up whenever the talk takes another turn: what belongs to an earlier one stops. */
  private turn = 0;
  /** What each companion answers now. What she still says about anything else isn't spoken. */
  private readonly answering = new Map<string, string>();
  /** Who spoke first since the talk took its turn. */
  private first: string | null = null;
  private lastReactor: string | null = null;
  /** Answers that are under way, and those among them that had to be asked for again. */
  private running = 0;
  private retrying = 0;
  /** The last line has begun. */
  private begun: Promise<void> = Promise.resolve();

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {
    life.atEnd(kez.onChatMessage((push) => this.takeLine(push)));
  }

  /** A companion is about to say something. */
  get busy(): boolean {
    return this.running > 0;
  }

  /** Somebody thinks about what the user said last. */
  get isAnswering(): boolean {
    return this.busy && this.answering.size > 0;
  }

  /** Ends what the companions are talking about. */
  cut(): void {
    this.turn++;
    this.answering.clear();
    this.first = null;
    this.lastReactor = null;
  }

  /** Relays to the others that somebody has joined them. */
  announce(characterId: string): void {
    this.relayToOthers({ characterId, lines: ['just joined the call.'] });
  }

  /** Has a companion say her first words. */
  async greet(characterId: string): Promise<void> {
    const turn = this.turn;
    this.answering.set(characterId, GREETING);
    const greeting = kez.voiceGreet(characterId, this.peersOf(characterId));
    const lines = await this.hearOut(characterId, greeting);
    await this.react(turn, { characterId, lines }, 0);
  }

  /** The user speaks, and whoever is meant may answer. Settles once they have. */
  async say({ to, cut, said, ...line }: UserLine): Promise<void> {
    this.cut();
    const turn = this.turn;
    const there = this.callbacks.participants();
    const asked = to ? [to] : there;
    for (const id of there) if (!asked.includes(id)) this.relayLine(id, 'player', line.text);
    const answers = await Promise.all(
      asked.map((id) => {
        const interrupted = cut?.speakerId === id ? { line: cut.line } : undefined;
        const answer = () => this.answer(turn, id, { ...line, interrupted });
        // What is quoted lies further back than a picture of now.
        const eyes = line.replyTo ? null : eyesOf(id);
        return eyes ? this.askWatcher(id, eyes.hear(line.text, said ?? null), answer) : answer();
      }),
    );
    const first = answers.find(({ characterId }) => characterId === this.first);
    if (turn !== this.turn || !first) return;
    for (const answer of answers) if (answer !== first) this.relayToOthers(answer);
    void this.react(turn, first, 0);
  }

  /** Has somebody speak up after a while; whether they did. */
  async breakSilence(quietMs: number, awaitingAnswer: boolean): Promise<boolean> {
    const free = this.callbacks.participants().filter((id) => !talksInGame(id) && !isWatching(id));
    const characterId = free[Math.floor(Math.random() * free.length)];
    if (!characterId) return false;
    const turn = this.turn;
    const quietSeconds = Math.min(3600, Math.round(quietMs / 1000));
    const peers = this.peersOf(characterId);
    const id = this.awaitFrom(characterId);
    const nudge = kez.voiceIdleNudge({ characterId, id, quietSeconds, peers, awaitingAnswer });
    const lines = await this.hearOut(characterId, nudge);
    void this.react(turn, { characterId, lines }, 0);
    return lines.length > 0 && this.isWanted(turn, characterId);
  }

  /** A companion says something, as an answer or by herself. */
  private takeLine({ characterId, message, speech, answers }: ChatPush): void {
    const { role, voice, text } = message;
    if (!voice || role !== 'companion' || !this.isThere(characterId)) return;
    // Without one it is what she says by herself, as from a game, and news to the others as well.
    if (!answers) this.relayToOthers({ characterId, lines: [text] });
    else if (answers !== this.answering.get(characterId)) return;
    this.first ??= characterId;
    const { prev, more } = speech ?? {};
    const { isLate, ...options } = screenLine(characterId, text, speech ?? {});
    if (!isLate)
      this.begun = this.callbacks.speak({ characterId, text, prev, more }, this.turn, options);
  }

  /** She who watches the screen answers by herself, if there was a picture of what is spoken of. */
  private async askWatcher(
    characterId: string,
    seen: ReturnType<Watcher['hear']>,
    answer: () => Promise<Answer>,
  ): Promise<Answer> {
    this.awaitFrom(characterId);
    const result = await this.wait(seen.catch(() => null));
    // She takes no look while the share is paused or has just ended.
    if (result === null || result === 'dropped') return answer();
    if (result === 'failed') {
      const state = await kez.backseatGetState(characterId).catch(() => null);
      this.fail(new Error(state?.failure));
    } else if (result === 'spoke') this.callbacks.onFailure(null);
    return { characterId, lines: [] };
  }

  private async answer(
    turn: number,
    characterId: string,
    line: Pick<ChatLine, 'text' | 'replyTo' | 'typed' | 'interrupted'>,
    // A line that is tried again stays the same one, and is stored once.
    id = this.awaitFrom(characterId),
  ): Promise<Answer> {
    const silence = { characterId, lines: [] };
    let isRetrying = false;
    try {
      for (const delay of [...RETRY_DELAYS_MS, null]) {
        try {
          const voicePeers = this.peersOf(characterId);
          const sent = kez.chatSend({ characterId, id, ...line, voicePeers });
          const { replies, endCall, routed } = await this.wait(sent);
          const again = () => this.answer(turn, characterId, line, id);
          if (routed && replies.length === 0) void this.afterGame(turn, characterId, again);
          if (endCall) this.callbacks.onGoodbye(characterId);
          this.callbacks.onFailure(null);
          return { characterId, lines: textsOf(replies) };
        } catch (error) {
          if (codeOf(error) === 'CHAT_ABORTED' || !this.isWanted(turn, characterId)) break;
          if (delay === null || !mayPass(error)) {
            this.fail(error);
            break;
          }
          if (!isRetrying) this.retry(1);
          isRetrying = true;
          await this.life.sleep(delay);
          if (!this.isWanted(turn, characterId)) break;
        }
      }
      return silence;
    } finally {
      if (isRetrying) this.retry(-1);
    }
  }

  /** Has a companion answer a line that her game has taken, if it ends before she does. */
  private async afterGame(
    turn: number,
    characterId: string,
    answer: () => Promise<Answer>,
  ): Promise<void> {
    if (this.first === characterId || !(await isLeftByGame(characterId))) return;
    if (this.isWanted(turn, characterId)) await answer();
  }

  /** Tells the user why nobody answers. */
  private fail(error: unknown): void {
    openBlockDialog(codeOf(error) ?? '');
    this.callbacks.onFailure(() => chatFailureLine(error));
  }

  private retry(change: 1 | -1): void {
    this.retrying += change;
    this.callbacks.onReconnecting(this.retrying > 0);
  }

  /** Lets another companion answer what one has just said, or still says. */
  private async react(turn: number, { characterId, lines }: Answer, depth: number): Promise<void> {
    const last = lines.at(-1);
    if (!last) return;
    // Else they would talk ahead of their voices, and remember what nobody got to hear.
    await this.life.during(this.begun);
    if (!this.isWanted(turn, characterId)) return;
    const others = this.callbacks
      .participants()
      .filter((id) => id !== characterId && !talksInGame(id) && !isWatching(id))
      .map((id) => ({ id, name: nameOf(id) }));
    const next = depth + 1 < MAX_CHAIN ? whoReacts(last, others, this.lastReactor)?.id : undefined;
    this.relayToOthers({ characterId, lines }, next);
    if (!next) return;
    this.lastReactor = next;
    await this.life.sleep(depth === 0 ? FIRST_REACTION_MS : NEXT_REACTION_MS);
    if (!this.isWanted(turn, next)) return;
    const heard = {
      characterId: next,
      id: this.awaitFrom(next),
      speakerName: nameOf(characterId),
      text: last,
      peers: this.peersOf(next),
      depth: depth + 1,
    };
    const answer = await this.hearOut(next, kez.voiceCompanionTurn(heard));
    await this.react(turn, { characterId: next, lines: answer }, depth + 1);
  }

  /** Has only what a companion says to this be spoken from now on. */
  private awaitFrom(characterId: string): string {
    const id = crypto.randomUUID();
    this.answering.set(characterId, id);
    return id;
  }

  /** Waits for all that a companion says, which may be a goodbye. Its sentences come as pushes. */
  private async hearOut(characterId: string, spoken: Promise<SpokenTurn>): Promise<string[]> {
    // Nobody waits for what she says by herself: a failure is silence.
    const nothing: SpokenTurn = { messages: [] };
    const { messages, endCall } = await this.wait(spoken.catch(() => nothing));
    if (endCall) this.callbacks.onGoodbye(characterId);
    return textsOf(messages);
  }

  private wait<T>(answer: Promise<T>): Promise<T> {
    this.running++;
    return this.life.during(answer).finally(() => this.running--);
  }

  private isThere(characterId: string): boolean {
    return this.callbacks.participants().includes(characterId);
  }

  private isWanted(turn: number, characterId: string): boolean {
    return turn === this.turn && this.isThere(characterId);
  }

  private peersOf(characterId: string): string[] {
    return this.callbacks
      .participants()
      .filter((id) => id !== characterId)
      .map(nameOf);
  }

  private relayToOthers({ characterId, lines }: Answer, except?: string): void {
    for (const id of this.callbacks.participants()) {
      if (id === characterId || id === except) continue;
      for (const text of lines) this.relayLine(id, nameOf(characterId), text);
    }
  }

  private relayLine(characterId: string, from: string, text: string): void {
    // A companion that missed a line still talks.
    kez.voiceObserve({ characterId, from, text }).catch(() => {});
  }
}
