import { randomUUID } from 'node:crypto';
import { setTimeout as sleep } from 'node:timers/promises';
import type {
  BackseatLine,
  BackseatStart,
  BackseatState,
  BackseatTick,
  TickKind,
  TickResult,
} from '#shared/backseat/session';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { IpcChannel } from '#shared/ipc/contract';
import { isCallActive } from '../calls/registry';
import { Reply } from '../conversation/replies';
import { showIn } from '../conversation/show';
import { SpokenReply } from '../conversation/spokenReply';
import { endOfTurn, isChatAborted, isTurnRunning, storeRow } from '../conversation/turns';
import { SessionLog } from '../games/sessionLog';
import { withScopedTurn } from '../profile/barrier';
import { errorName, loggerFor } from '../service/log';
import { isLate, mayWorkLater, messageFor } from '../service/reach';
import { settlesWithin } from '../service/settlesWithin';
import { captureSurfaceErrorClass } from '../telemetry/analytics';
import { surfaceErrorClass } from '../telemetry/errorClass';
import { pushTo } from '../windows/push';
import { type Clip, Clips } from './clips';
import type { GameContext } from './gameContext';
import { type Pace, quietExtraMs } from './pace';
import type { BackseatSession, Control, ControlTurn, Offer } from './session';
import { type Picture, type Say, takeLook } from './takeLook';
import { WatchedTally } from './watched';

const console = loggerFor('kez/backseat');

const LINE_TAIL = 30;
/** Which look may take the place of another. */
const PRIORITY: Readonly<Record<TickKind, number>> = { user: 4, start: 3, jolt: 2, idle: 1 };
/** When the user's words are tried again, as on any call. */
const RETRY_DELAYS_MS = [1500, 3000, 6000];
/** What she says now may take so long before she reacts to something else. */
const REACTION_WAIT_MS = 10_000;

const { backseat } = IpcChannel;

interface Details {
  aiName: string;
  game: GameContext | null;
  /** How long ago the share broke off that this one goes on with. */
  resumedAfterMs: number | null;
  pace: Pace;
}

interface Turn {
  kind: TickKind;
  run: AbortController;
  /** How many lines of hers there were. */
  said: number;
}

/** Who keeps her from looking: the user, or a computer that nobody sits at. */
export type PausedBy = 'user' | 'lock' | 'sleep';

/** One share, with all that she sees and says at it. */
export class Watching implements BackseatSession {
  readonly characterId: string;
  /** Changes when its window closes and comes back. */
  sourceId: string;
  readonly state: BackseatState;
  readonly log: SessionLog;
  readonly watched = new WatchedTally();
  readonly clips: Clips;
  readonly pace: Pace;
  /** Null where she may not touch anything. */
  control: Control | null = null;
  firstLineAt: number | null = null;
  readonly failures: string[] = [];
  private readonly end = new AbortController();
  private readonly pausedBy = new Set<PausedBy>();
  /** What she thinks about now. */
  private turn: Turn | null = null;
  /** Settles with the latest turn. */
  private working: Promise<void> = Promise.resolve();
  /** A report that was cut short. */
  private untold = '';
  /** What she saw when she last spoke. */
  private lastPicture: Picture | null = null;

  constructor(
    { characterId, sourceId, sourceName, mode }: BackseatStart,
    readonly about: Details,
  ) {
    this.characterId = characterId;
    this.sourceId = sourceId;
    this.pace = about.pace;
    this.log = new SessionLog('backseat', characterId);
    this.clips = new Clips(characterId, (text) => this.warn(text));
    this.state = {
      characterId,
      phase: 'watching',
      mode,
      sourceName,
      aiName: about.aiName,
      lines: [],
      startedAt: Date.now(),
    };
    this.watched.note(sourceName);
  }

  get over(): AbortSignal {
    return this.end.signal;
  }

  get lastSpokeAt(): number {
    return this.pace.lastSpokeAt;
  }

  push(): void {
    // After its end, the state of this companion is that of her next share.
    if (!this.over.aborted) pushTo('main', backseat.state, this.state);
  }

  setPaused(by: PausedBy, isPaused: boolean): void {
    if (this.over.aborted || this.pausedBy.has(by) === isPaused) return;
    if (isPaused) this.pausedBy.add(by);
    else this.pausedBy.delete(by);
    this.state.phase = this.pausedBy.size > 0 ? 'paused' : 'watching';
    if (isPaused) {
      this.turn?.run.abort();
      this.control?.clear();
    }
    this.push();
  }

  /** The user begins to speak. What they already wait for, she answers all the same. */
  interrupt(): void {
    if (this.control?.dropOffer()) {
      this.log.line('control offer withdrawn: the player talked over the companion');
    }
    if (!this.turn || this.turn.kind === 'user') return;
    this.log.line(`${this.turn.kind} turn aborted: the player started talking`);
    this.turn.run.abort();
  }

  heard(offerId: string, completed: boolean): void {
    const outcome = this.control?.heard(offerId, completed);
    const how = completed ? 'played' : 'cut off';
    if (outcome) this.log.line(`control offer ${offerId}: ${how} -> ${outcome}`);
  }

  /** Ends the share. The companion still answers what the user has said. */
  close(): void {
    this.state.phase = 'ended';
    this.push();
    this.end.abort();
    if (this.turn?.kind !== 'user') this.turn?.run.abort();
    this.control?.clear();
    this.clips.end();
  }

  private warn(text: string): void {
    console.warn(text);
    this.log.line(text);
  }

  /** Takes a look from the page, or leaves it. Never rejects. */
  async look(look: BackseatTick): Promise<TickResult> {
    // A film cuts to another scene all the time, under the same title.
    const isCut = look.joltReason === 'switch' && look.shareLabel === this.lastPicture?.label;
    const tick = isCut ? { ...look, joltReason: 'color' as const } : look;
    const { kind, joltReason } = tick;
    if (this.state.phase !== 'watching') return 'dropped';
    this.watched.note(tick.shareLabel);
    if (kind === 'user') this.pace.noteUser();
    const label = joltReason ? `${kind}:${joltReason}` : kind;
    const why = this.reasonToDrop(tick);
    if (why) {
      this.log.line(`tick ${label} dropped (${why})`);
      return 'dropped';
    }
    if (this.turn) this.log.line(`tick ${label} preempts in-flight ${this.turn.kind} turn`);
    this.log.line(`tick ${label} -> turn`);
    if (kind !== 'user') this.pace.noteLook();
    return this.inTurn(kind, (turn) => this.answer(tick, turn));
  }

  private reasonToDrop({ kind, joltReason }: BackseatTick): string | null {
    // Newer words take over the turn, with the earlier ones in it.
    if (kind === 'user') return null;
    if (this.control?.isActing()) return 'acting';
    const why = this.pace.holdsBack(kind !== 'idle' && joltReason !== 'color');
    if (why) return why;
    if (this.turn && PRIORITY[kind] <= PRIORITY[this.turn.kind]) {
      return `${this.turn.kind} turn in flight`;
    }
    // A greeting or an answer in the chat; only her first look waits for its end.
    const isTalking = !this.turn && kind !== 'start' && isTurnRunning(this.characterId);
    return isTalking ? 'she is talking' : null;
  }

  private async inTurn(kind: TickKind, work: (turn: Turn) => Promise<void>): Promise<TickResult> {
    this.turn?.run.abort();
    const turn = { kind, run: new AbortController(), said: 0 };
    this.turn = turn;
    let failure: unknown = null;
    this.working = withScopedTurn(() => work(turn));
    try {
      await this.working;
    } catch (error) {
      failure = error;
    }
    if (this.turn === turn) this.turn = null;
    if (turn.said > 0) return 'spoke';
    if (turn.run.signal.aborted || isChatAborted(failure)) return 'aborted';
    if (!failure) {
      // The page takes the first look once more.
      if (kind !== 'start') this.pace.keptQuietAt = Date.now();
      return 'silent';
    }
    this.noteFailure(failure);
    return 'failed';
  }

  private noteFailure(error: unknown): void {
    const errorClass = surfaceErrorClass(error);
    this.failures.push(errorClass);
    this.warn(`turn failed: ${errorName(error)}`);
    captureSurfaceErrorClass('backseat', `turn_${errorClass}`, this.characterId);
  }

  private async answer(tick: BackseatTick, turn: Turn): Promise<void> {
    const isUser = tick.kind === 'user';
    // First of all: it may be "stop".
    const control = await this.control?.begin(tick);
    if (isUser) await this.keepWords(tick);
    turn.run.signal.throwIfAborted();
    if (control?.isSettled) return;
    if (isUser) await this.persist(() => this.take(tick, turn, control), turn);
    else await this.take(tick, turn, control);
  }

  /** Somebody waits for this answer. */
  private async persist(take: () => Promise<void>, turn: Turn): Promise<void> {
    const { signal } = turn.run;
    for (const delay of [...RETRY_DELAYS_MS, null]) {
      try {
        await take();
        this.pushFailure(undefined);
        return;
      } catch (error) {
        signal.throwIfAborted();
        if (isChatAborted(error)) throw error;
        const mayPass = mayWorkLater(error) && !isLate(error) && turn.said === 0;
        if (delay === null || !mayPass) {
          this.pushFailure(messageFor(error));
          throw error;
        }
        await sleep(delay, undefined, { signal });
      }
    }
  }

  private pushFailure(failure: string | undefined): void {
    if (this.state.failure === failure) return;
    this.state.failure = failure;
    this.push();
  }

  /** Stores and shows what the user said, before anything else can come of it. */
  private async keepWords({ text, typed }: BackseatTick): Promise<void> {
    if (!text) return;
    const row = { ...this.rowOf('user', text), ...(typed && { typed }) };
    await storeRow(this.characterId, row);
    showIn(this.characterId)(row);
    this.addLine({ id: row.id, text, at: row.ts, who: 'player' });
  }

  private async take(
    tick: BackseatTick,
    turn: Turn,
    control?: ControlTurn,
    reason?: string,
  ): Promise<void> {
    const { kind, gridSmall, capturedAt } = tick;
    const remark: SpeechContext = {
      ...(kind !== 'user' && { isRemark: true }),
      ...((kind === 'jolt' || kind === 'idle') && { ambientCapturedAt: capturedAt }),
    };
    const before = this.lastPicture;
    const { signal } = turn.run;
    let clip: Promise<Clip | null> | undefined;
    const say = async (row: ChatMessage, speech?: SpeechContext) => {
      if (turn.said++ === 0) {
        if (kind !== 'user') this.pace.unanswered++;
        if (gridSmall)
          this.lastPicture = { url: gridSmall, at: capturedAt, label: tick.shareLabel };
      }
      await this.emit(row, speech && { ...speech, ...remark });
    };
    const clipTool = this.clips.tool((saved) => {
      clip = saved;
    });
    const { game, resumedAfterMs } = this.about;
    await takeLook(
      { tick, reason, lastPicture: before, lastSpokeAt: this.lastSpokeAt, resumedAfterMs },
      { characterId: this.characterId, control, clipTool, searches: game !== null, say },
      signal,
    );
    signal.throwIfAborted();
    const offer = control?.offer();
    if (offer) await this.ask(offer, say);
    const late = Math.max(0, Date.now() - capturedAt);
    this.log.line(
      turn.said > 0
        ? `turn ${kind}: said ${turn.said} line(s), ${late}ms after the newest frame`
        : `turn ${kind}: NO LINE despite always-speak`,
    );
    // Her words don't wait for the video: it follows them.
    void clip?.then((saved) => saved && this.showClip(saved));
  }

  private async ask({ id, line }: Offer, say: Say): Promise<void> {
    const row = this.rowOf('companion', line);
    await say(row, row.voice && { confirmId: id });
    this.control?.spoken(id);
    // Where nobody speaks, it is read at once.
    if (!row.voice) this.heard(id, true);
  }

  private async showClip(clip: Clip): Promise<void> {
    if (this.over.aborted) return;
    await this.emit({ ...this.rowOf('companion', clip.reason), voice: undefined, clip });
  }

  async say(text: string): Promise<void> {
    const deliver = (row: ChatMessage, speech: SpeechContext) =>
      this.emit(row, row.voice && speech);
    const reply = isCallActive(this.characterId)
      ? new SpokenReply(deliver, false)
      : new Reply('casual', deliver);
    await reply.hear(text);
    await reply.end(false);
  }

  async report(
    note: string,
    picture: Pick<BackseatTick, 'grid' | 'capturedAt'> = { grid: '', capturedAt: Date.now() },
  ): Promise<void> {
    const { characterId } = this;
    const turns = Promise.allSettled([this.working, endOfTurn(characterId)]);
    await settlesWithin(turns, REACTION_WAIT_MS);
    // The user waits for it, as for an answer.
    const tick = { characterId, kind: 'user' as const, frameAges: [0], ...picture };
    const mayBegin = this.state.phase === 'watching' && this.turn?.kind !== 'user';
    const outcome =
      mayBegin &&
      (await this.inTurn('user', (turn) =>
        this.persist(() => this.take(tick, turn, undefined, note), turn),
      ));
    if (outcome !== 'spoke') this.untold = note;
  }

  /** Returns what she couldn't report yet, once. */
  takeUntold(): string {
    const { untold } = this;
    this.untold = '';
    return untold;
  }

  private rowOf(role: 'user' | 'companion', text: string): ChatMessage {
    const isSpoken = isCallActive(this.characterId);
    return { id: randomUUID(), role, text, ts: Date.now(), ...(isSpoken && { voice: true }) };
  }

  /** Every line of hers comes this way. */
  private async emit(row: ChatMessage, speech?: SpeechContext): Promise<void> {
    const { id, text, ts, clip } = row;
    await storeRow(this.characterId, row);
    showIn(this.characterId)(row, speech);
    this.pace.lastSpokeAt = Date.now();
    this.firstLineAt ??= Date.now();
    const quietMs = quietExtraMs(this.pace.unanswered);
    this.addLine({
      id,
      text,
      at: ts,
      ...(clip && { clipPath: clip.path }),
      ...(quietMs > 0 && { quietExtraMs: quietMs }),
    });
  }

  private addLine(line: BackseatLine): void {
    this.state.lines = [...this.state.lines, line].slice(-LINE_TAIL);
    pushTo('main', backseat.line, { characterId: this.characterId, ...line });
    this.push();
  }
}
