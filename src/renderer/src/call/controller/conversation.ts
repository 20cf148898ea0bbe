import type { SpokenTurn } from '#shared/calls';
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
import type { LineOptions } from './companionVoices';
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
  /** Settles once the line begins, or won't. */
  speak: (line: SpokenLine, options: LineOptions) => Promise<void>;
  /** A companion wants to leave. */
  onGoodbye: (characterId: string) => void;
  /** A companion has answered the user, and doesn't want to leave. */
  onStay: (characterId: string) => void;
  onReconnecting: (reconnecting: boolean) => void;
  /** Why nobody answers; null once somebody does. */
  onFailure: (why: Saying | null) => void;
}

/** A companion's line that can be heard now. */
interface SaidLine {
  characterId: string;
  text: string;
}

/** What the user says in the call; a line that is written to one companion has an addressee. */
export type UserLine = Pick<ChatLine, 'text' | 'replyTo' | 'typed'> & {
  to?: string;
  /** When it was said aloud. */
  said?: NonNullable<Parameters<Watcher['hear']>[1]>;
};

/** Who says what to whom in a call. */
export class Conversation {
  /** Goes up whenever the talk takes another turn: what belongs to an earlier one stops. */
  private turn = 0;
  /** The turn in which the user waits for an answer. */
  private asked: number | null = null;
  /** What each companion answers now. What she still says about anything else isn't spoken. */
  private readonly answering = new Map<string, string>();
  /** Companions who have said something since the talk took its turn. */
  private readonly speakers = new Set<string>();
  private latest: SaidLine | null = null;
  /** Settles once the others know the latest line. */
  private relayed: Promise<unknown> = Promise.resolve();
  private lastReactor: string | null = null;
  /** Answers that are under way, and those among them that had to be asked for again. */
  private running = 0;
  private retrying = 0;
  /** Settles once every line has begun. */
  private begun: Promise<unknown> = Promise.resolve();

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
    return this.asked === this.turn;
  }

  /** Ends what the companions are talking about. Returns who may still be answering. */
  cut(): string[] {
    const answering = [...this.answering.keys()];
    this.turn++;
    this.answering.clear();
    this.speakers.clear();
    this.lastReactor = null;
    return answering;
  }

  /** Relays to the others that somebody has joined them. */
  announce(characterId: string): void {
    this.relayToOthers({ characterId, text: 'just joined the call.' });
  }

  /** A companion's line can be heard: the others hear it too. */
  noteSaid(line: SaidLine): void {
    this.latest = line;
    this.relayToOthers(line);
  }

  /** Has a companion say her first words. */
  async greet(characterId: string): Promise<void> {
    const turn = this.turn;
    this.answering.set(characterId, GREETING);
    const greeting = kez.voiceGreet(characterId, this.peersOf(characterId));
    if (await this.hearOut(characterId, greeting)) await this.react(turn, 0);
  }

  /**
   * The user speaks, and whoever is meant may answer. Settles once they have. `cutOff` has the last
   * line that was heard of each companion who wasn't heard out.
   */
  async say({ to, said, ...line }: UserLine, cutOff: ReadonlyMap<string, string>): Promise<void> {
    const turn = this.turn;
    this.asked = turn;
    const there = this.callbacks.participants();
    const asked = to ? [to] : there;
    for (const id of there) if (!asked.includes(id)) void this.relayLine(id, 'player', line.text);
    const answers = await Promise.all(
      asked.map((id) => {
        const heard = cutOff.get(id);
        const interrupted = heard === undefined ? undefined : { line: heard };
        const answer = () => this.answer(turn, id, { ...line, interrupted });
        // What is quoted lies further back than a picture of now.
        const eyes = line.replyTo ? null : eyesOf(id);
        return eyes ? this.askWatcher(id, eyes.hear(line.text, said ?? null), answer) : answer();
      }),
    );
    if (turn !== this.turn) return;
    this.asked = null;
    if (answers.some(Boolean)) void this.react(turn, 0);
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
    const hasSpoken = await this.hearOut(characterId, nudge);
    if (hasSpoken) void this.react(turn, 0);
    return hasSpoken && this.isWanted(turn, characterId);
  }

  /** A companion says something, as an answer or by herself. */
  private takeLine({ characterId, message, speech, answers }: ChatPush): void {
    const { role, voice, text } = message;
    if (!voice || role !== 'companion' || !this.isThere(characterId)) return;
    // Without one it is what she says by herself, as from a game.
    if (answers && answers !== this.answering.get(characterId)) return;
    this.speakers.add(characterId);
    const { prev, more } = speech ?? {};
    const { isLate, ...options } = screenLine(characterId, text, speech ?? {});
    if (isLate) return;
    const begins = this.callbacks.speak({ characterId, text, prev, more }, options);
    this.begun = Promise.all([this.begun, begins]);
  }

  /** She who watches the screen answers by herself, if there was a picture of what is spoken of. */
  private async askWatcher(
    characterId: string,
    seen: ReturnType<Watcher['hear']>,
    answer: () => Promise<boolean>,
  ): Promise<boolean> {
    this.awaitFrom(characterId);
    const result = await this.wait(seen.catch(() => null));
    // She takes no look while the share is paused or has just ended.
    if (result === null || result === 'dropped') return answer();
    if (result === 'failed') {
      const state = await kez.backseatGetState(characterId).catch(() => null);
      this.fail(new Error(state?.failure));
    } else if (result === 'spoke') this.callbacks.onFailure(null);
    return false;
  }

  /** Has a companion answer the user. Returns whether she has said something. */
  private async answer(
    turn: number,
    characterId: string,
    line: Pick<ChatLine, 'text' | 'replyTo' | 'typed' | 'interrupted'>,
    // A line that is tried again stays the same one, and is stored once.
    id = this.awaitFrom(characterId),
  ): Promise<boolean> {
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
          else if (replies.length > 0 && !routed) this.callbacks.onStay(characterId);
          this.callbacks.onFailure(null);
          return replies.length > 0;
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
      return false;
    } finally {
      if (isRetrying) this.retry(-1);
    }
  }

  /** Has a companion answer a line that her game has taken, if it ends before she does. */
  private async afterGame(
    turn: number,
    characterId: string,
    answer: () => Promise<unknown>,
  ): Promise<void> {
    if (this.speakers.has(characterId) || !(await isLeftByGame(characterId))) return;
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

  /** Lets another companion answer the line that ends what was said, once it has begun. */
  private async react(turn: number, depth: number): Promise<void> {
    await this.life.during(this.begun);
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
    const heard = {
      characterId: next,
      id: this.awaitFrom(next),
      speakerName: nameOf(characterId),
      peers: this.peersOf(next),
      depth: depth + 1,
    };
    if (await this.hearOut(next, kez.voiceCompanionTurn(heard))) await this.react(turn, depth + 1);
  }

  /** Has only what a companion says to this be spoken from now on. */
  private awaitFrom(characterId: string): string {
    const id = crypto.randomUUID();
    this.answering.set(characterId, id);
    return id;
  }

  /**
   * Waits for all that a companion says, which may be a goodbye. Its sentences come as pushes. Returns
   * whether there were any.
   */
  private async hearOut(characterId: string, spoken: Promise<SpokenTurn>): Promise<boolean> {
    // Nobody waits for what she says by herself: a failure is silence.
    const nothing: SpokenTurn = { messages: [] };
    const { messages, endCall } = await this.wait(spoken.catch(() => nothing));
    if (endCall) this.callbacks.onGoodbye(characterId);
    return messages.length > 0;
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

  private relayToOthers({ characterId, text }: SaidLine): void {
    const others = this.callbacks.participants().filter((id) => id !== characterId);
    this.relayed = Promise.all(others.map((id) => this.relayLine(id, nameOf(characterId), text)));
  }

  /** A companion that missed a line still talks. */
  private relayLine(characterId: string, from: string, text: string): Promise<void> {
    return kez.voiceObserve({ characterId, from, text }).catch(() => {});
  }
}
