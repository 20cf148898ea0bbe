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
import { systemNote } from '../conversation/messages';
import { Reply } from '../conversation/replies';
import { showIn } from '../conversation/show';
import { SpokenReply } from '../conversation/spokenReply';
import { endOfTurn, isChatAborted, isTurnRunning, storeRow } from '../conversation/turns';
import { SessionLog } from '../games/sessionLog';
import { isDeclined } from '../models/refusal';
import { withScopedTurn } from '../profile/barrier';
import { errorName, loggerFor } from '../service/log';
import { isLate, mayWorkLater, messageFor } from '../service/reach';
import { settlesWithin } from '../service/settlesWithin';
import { captureSurfaceErrorClass } from '../telemetry/analytics';
import { surfaceErrorClass } from '../telemetry/errorClass';
import { noteSpokenLine } from '../voice/languageAutoSwitch';
import { pushTo } from '../windows/push';
import { type Clip, Clips } from './clips';
import type { GameContext } from './gameContext';
import { type Pace, quietExtraMs } from './pace';
import type { BackseatSession, Control, ControlTurn, Offer } from './session';
import { type Picture, type Say, takeLook } from './takeLook';
import { WatchedTally } from './watched';

const console = loggerFor('kez/backseat');

const LINE_TAIL = 30;
/** A look interrupts the current turn only if its priority is higher. */
const PRIORITY: Readonly<Record<TickKind, number>> = { user: 4, start: 3, jolt: 2, idle: 1 };
/** When to try again to answer the user, as on any call. */
const RETRY_DELAYS_MS = [1500, 3000, 6000];
/** How long a report waits for the end of the current turn. */
const REACTION_WAIT_MS = 10_000;

/** Told to the companion if a clip that she has promised can't be saved. */
const NO_CLIP = systemNote(
  'the clip of a moment ago could not be saved, so they will not get it. Tell them in one short line, and do not try again.',
);

const { backseat } = IpcChannel;

interface Details {
  aiName: string;
  game: GameContext | null;
  /** How long ago the previous share ended, if this one resumes it. */
  resumedAfterMs: number | null;
  pace: Pace;
}

interface Turn {
  kind: TickKind;
  run: AbortController;
  /** How many lines the companion has said in this turn. */
  lineCount: number;
}

/** Why the companion doesn't look: the user paused her, or the computer is locked or asleep. */
export type PausedBy = 'user' | 'lock' | 'sleep';

/** One share, with all that the companion sees and says. */
export class Watching implements BackseatSession {
  readonly characterId: string;
  /** Changes when the window is closed and reopened. */
  sourceId: string;
  readonly state: BackseatState;
  readonly log: SessionLog;
  readonly watched = new WatchedTally();
  readonly clips: Clips;
  readonly pace: Pace;
  /** `null` if the companion may not use mouse and keyboard. */
  control: Control | null = null;
  firstLineAt: number | null = null;
  /** Whether the companion gets the words on the screen. The recogniser loads during the share. */
  understandsSound = false;
  readonly failures: string[] = [];
  private readonly end = new AbortController();
  private readonly pausedBy = new Set<PausedBy>();
  private turn: Turn | null = null;
  /** Settles with the latest turn. */
  private working: Promise<void> = Promise.resolve();
  /** A report that the companion couldn't finish. */
  private unsentReport = '';
  /** What the companion saw when she last spoke. */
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
    // The companion may already have a new share, whose state this would overwrite.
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

  /** Stops a remark when the user starts to speak. Answers to the user continue. */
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

  /** Handles a look from the page, or drops it. Never rejects. */
  async look(look: BackseatTick): Promise<TickResult> {
    // A new picture under the same title is only a cut in a film.
    const isCut = look.joltReason === 'switch' && look.shareLabel === this.lastPicture?.label;
    const tick = isCut ? { ...look, joltReason: 'color' as const } : look;
    const { kind, joltReason } = tick;
    if (this.state.phase !== 'watching') return 'dropped';
    this.understandsSound = tick.understandsSound === true;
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
    // The user's new line always starts a turn, which also answers their earlier ones.
    if (kind === 'user') return null;
    if (this.control?.isActing()) return 'acting';
    const why = this.pace.reasonToWait(kind !== 'idle' && joltReason !== 'color');
    if (why) return why;
    if (this.turn && PRIORITY[kind] <= PRIORITY[this.turn.kind]) {
      return `${this.turn.kind} turn in flight`;
    }
    // The companion is greeting the user or answering in the chat. Only the first look waits for
    // that.
    const isTalking = !this.turn && kind !== 'start' && isTurnRunning(this.characterId);
    return isTalking ? 'she is talking' : null;
  }

  private async inTurn(kind: TickKind, work: (turn: Turn) => Promise<void>): Promise<TickResult> {
    this.turn?.run.abort();
    const turn = { kind, run: new AbortController(), lineCount: 0 };
    this.turn = turn;
    let failure: unknown = null;
    this.working = withScopedTurn(() => work(turn));
    try {
      await this.working;
    } catch (error) {
      failure = error;
    }
    if (this.turn === turn) this.turn = null;
    // If the AI service blocks the rest, the page says what to do.
    if (turn.lineCount > 0 && !isDeclined(failure)) return 'spoke';
    if (turn.run.signal.aborted || isChatAborted(failure)) return 'aborted';
    if (!failure) {
      // The page repeats a silent first look, so don't hold that back.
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
    // Check the line for "stop" first.
    const control = await this.control?.begin(tick);
    if (isUser) await this.saveUserLine(tick);
    turn.run.signal.throwIfAborted();
    if (control?.isSettled) return;
    if (isUser) await this.withRetries(() => this.runLook(tick, turn, control), turn);
    else await this.runLook(tick, turn, control);
  }

  /** Retries temporary failures, because the user waits for this answer. */
  private async withRetries(attempt: () => Promise<void>, turn: Turn): Promise<void> {
    const { signal } = turn.run;
    for (const delay of [...RETRY_DELAYS_MS, null]) {
      try {
        await attempt();
        this.pushFailure(undefined);
        return;
      } catch (error) {
        signal.throwIfAborted();
        if (isChatAborted(error)) throw error;
        const mayPass = mayWorkLater(error) && !isLate(error) && turn.lineCount === 0;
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

  /** Stores and shows the user's line before anything else can fail. */
  private async saveUserLine({ text, typed }: BackseatTick): Promise<void> {
    if (!text) return;
    if (!typed) void noteSpokenLine(text);
    const row = { ...this.rowOf('user', text), ...(typed && { typed }) };
    await storeRow(this.characterId, row);
    showIn(this.characterId)(row);
    this.addLine({ id: row.id, text, at: row.ts, who: 'player' });
  }

  private async runLook(
    tick: BackseatTick,
    turn: Turn,
    control?: ControlTurn,
    reason?: string,
  ): Promise<void> {
    const { kind, gridSmall, capturedAt, typed } = tick;
    const remark: SpeechContext = {
      ...(kind !== 'user' && { isRemark: true }),
      ...((kind === 'jolt' || kind === 'idle') && { ambientCapturedAt: capturedAt }),
    };
    const before = this.lastPicture;
    const { signal } = turn.run;
    let clip: Promise<Clip | null> | undefined;
    const say = async (row: ChatMessage, speech?: SpeechContext) => {
      if (turn.lineCount++ === 0) {
        if (kind !== 'user') this.pace.unanswered++;
        if (gridSmall)
          this.lastPicture = { url: gridSmall, at: capturedAt, label: tick.shareLabel };
      }
      await this.emit({ ...row, ...(typed && { typed }) }, speech && { ...speech, ...remark });
    };
    const clipTool = this.clips.tool((saved) => {
      clip = saved;
    });
    const { game, resumedAfterMs } = this.about;
    await takeLook(
      { tick, reason, lastPicture: before, lastSpokeAt: this.lastSpokeAt, resumedAfterMs },
      { characterId: this.characterId, control, clipTool, canSearch: game !== null, say },
      signal,
    );
    signal.throwIfAborted();
    const offer = control?.offer();
    if (offer) await this.askOffer(offer, say);
    const late = Math.max(0, Date.now() - capturedAt);
    this.log.line(
      turn.lineCount > 0
        ? `turn ${kind}: said ${turn.lineCount} line(s), ${late}ms after the newest frame`
        : `turn ${kind}: NO LINE despite always-speak`,
    );
    // The lines don't wait for the video, which follows in a line of its own.
    void clip?.then((saved) => (saved ? this.showClip(saved) : this.report(NO_CLIP)));
  }

  private async askOffer({ id, line }: Offer, say: Say): Promise<void> {
    const row = this.rowOf('companion', line);
    await say(row, row.voice && { confirmId: id });
    this.control?.spoken(id);
    // Without a voice, the offer counts as heard at once.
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
    // The kind is `user`, because the user waits for the report as for an answer.
    const tick = { characterId, kind: 'user' as const, frameAges: [0], ...picture };
    const mayBegin = this.state.phase === 'watching' && this.turn?.kind !== 'user';
    const outcome =
      mayBegin &&
      (await this.inTurn('user', (turn) =>
        this.withRetries(() => this.runLook(tick, turn, undefined, note), turn),
      ));
    if (outcome !== 'spoke') this.unsentReport = note;
  }

  /** Returns the unfinished report once. */
  takeUnsentReport(): string {
    const { unsentReport } = this;
    this.unsentReport = '';
    return unsentReport;
  }

  private rowOf(role: 'user' | 'companion', text: string): ChatMessage {
    const isSpoken = isCallActive(this.characterId);
    return { id: randomUUID(), role, text, ts: Date.now(), ...(isSpoken && { voice: true }) };
  }

  /** Stores and shows a line of the companion. */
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
