import type { MicDoubt } from '#shared/backseat/session';
import { withDevPatience } from '../../models/deadline';
import { timeLimit } from '../../service/timeLimit';
import { unlessAborted } from '../../service/unlessAborted';
import { isAffirmation } from './answers';
import { normalizeWords } from './compareWords';
import { type ControlTurn, decideControl, type Judgement, micInDoubt } from './controlCall';

/** How long the user can accept an offer after hearing it. */
const PENDING_CONTROL_TTL_MS = 30_000;
/** For this long, an offer that hasn't been heard yet isn't repeated. */
const DRAFT_DEDUPE_MS = 15_000;
const DRAFT_MAX_AGE_MS = 60_000;
const INTENT_TIMEOUT_MS = withDevPatience(5000);

const MAX_QUESTION_CHARS = 140;
const MIN_QUESTION_CHARS = 100;

/**
 * Shortens a goal to what a spoken question can contain. The user's yes covers only these words.
 */
function goalToAsk(goal: string): string {
  let text = goal
    .replace(/[\p{Cc}\p{Cf}\u2028\u2029<>[\]*]+/gu, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .replace(/[.!?\s]+$/, '')
    .replace(/^[A-Z](?=[a-z])/, (letter) => letter.toLowerCase())
    .replace(/^to\s+/i, '');
  if (text.length > MAX_QUESTION_CHARS) {
    const head = text.slice(0, MAX_QUESTION_CHARS);
    text = head.slice(0, Math.max(head.lastIndexOf(' '), MIN_QUESTION_CHARS)).trim();
  }
  return text;
}

/** Returns the question with which the companion offers to do something. */
export const proposalLine = (goal: string): string => `want me to ${goalToAsk(goal)}?`;

interface Offer {
  line: string;
  id: string;
}

/** What to do after a tool call. Without an `offer`, the same question is already open. */
export type Decision =
  | Extract<Judgement, { kind: 'run' }>
  | (Extract<Judgement, { kind: 'propose' }> & { offer: Offer | null })
  | { kind: 'ignored'; goal: string; why: 'confirmed_this_turn' };

/** How the user's line answers an open offer. */
type OfferReply =
  { kind: 'none' } | { kind: 'expired' | 'declined' | 'unsure' | 'affirmed'; goal: string };

/** Whether the user's line really asks for the goal, and now. */
export type IntentCheck = (line: string, goal: string, signal: AbortSignal) => Promise<boolean>;

/**
 * Lets a companion use the computer only for what the user asked for or accepted. An offer is valid
 * once it was heard to its end. The user's next line accepts or declines it.
 */
export class ControlGate {
  /** The offer that is being spoken. */
  private draft: { goal: string; id: string; at: number; spoken: boolean } | null = null;
  /** The offer that the user can answer. */
  private pending: { goal: string; at: number } | null = null;
  private offers = 0;

  constructor(private readonly companionName = '') {}

  onUserLine(text: string, mic?: MicDoubt): OfferReply {
    const { pending } = this;
    this.pending = null;
    if (!pending) return { kind: 'none' };
    const { goal, at } = pending;
    if (Date.now() - at > PENDING_CONTROL_TTL_MS) return { kind: 'expired', goal };
    if (!isAffirmation(text, this.companionName)) return { kind: 'declined', goal };
    return { kind: micInDoubt(mic) ? 'unsure' : 'affirmed', goal };
  }

  /** Decides about a tool call. Before anything runs at once, `intent` must confirm it. */
  async decide(turn: ControlTurn, intent: IntentCheck, signal: AbortSignal): Promise<Decision> {
    const judgement = decideControl(turn);
    const { goal } = judgement;
    if (turn.confirmedThisTurn) return { kind: 'ignored', goal, why: 'confirmed_this_turn' };
    if (judgement.kind === 'propose') {
      return { ...judgement, offer: this.isAlreadyOffered(goal) ? null : this.offer(goal) };
    }
    this.clear();
    const inTime = AbortSignal.any([signal, timeLimit(INTENT_TIMEOUT_MS)]);
    const confirmation = intent(turn.userText ?? '', goal, inTime);
    const isConfirmed = await unlessAborted(confirmation, inTime).catch(() => false);
    if (isConfirmed === true && !signal.aborted) return judgement;
    return {
      kind: 'propose',
      goal,
      why: 'intent_no',
      offer: signal.aborted ? null : this.offer(goal),
    };
  }

  offer(goal: string): Offer {
    this.pending = null;
    const at = Date.now();
    const id = `offer-${++this.offers}-${at}`;
    this.draft = { goal: goalToAsk(goal), id, at, spoken: false };
    return { line: proposalLine(goal), id };
  }

  /** Notes that the offer's line was sent. */
  spoken(id: string): void {
    if (this.draft?.id === id) this.draft = { ...this.draft, spoken: true, at: Date.now() };
  }

  /** Notes that the offer's line was played, `completed` if to its end. */
  heard(id: string, completed: boolean): 'stale' | 'dropped' | 'armed' {
    const { draft } = this;
    if (draft?.id !== id || !draft.spoken) return 'stale';
    this.draft = null;
    if (!completed || Date.now() - draft.at > DRAFT_MAX_AGE_MS) return 'dropped';
    this.pending = { goal: draft.goal, at: Date.now() };
    return 'armed';
  }

  /** Withdraws the offer. Returns whether there was one. */
  dropOffer(): boolean {
    const hadOffer = this.draft !== null || this.pending !== null;
    this.clear();
    return hadOffer;
  }

  clear(): void {
    this.draft = null;
    this.pending = null;
  }

  private isAlreadyOffered(goal: string): boolean {
    const { draft, pending } = this;
    const age = (at: number) => Date.now() - at;
    const offered =
      pending && age(pending.at) <= PENDING_CONTROL_TTL_MS
        ? pending.goal
        : draft?.spoken && age(draft.at) <= DRAFT_DEDUPE_MS
          ? draft.goal
          : null;
    return offered !== null && normalizeWords(offered) === normalizeWords(goalToAsk(goal));
  }
}
