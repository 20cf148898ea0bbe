import type { MicDoubt } from '#shared/backseat/session';
import { patiently } from '../../models/deadline';
import { timeLimit } from '../../service/timeLimit';
import { unlessAborted } from '../../service/unlessAborted';
import { isAffirmation } from './answers';
import { normalizeWords } from './compareWords';
import { type ControlTurn, decideControl, type Judgement, micInDoubt } from './controlCall';

/** How long an offer can be answered once it was heard. */
const PENDING_CONTROL_TTL_MS = 30_000;
/** So long the same offer isn't made twice while nobody has heard it. */
const DRAFT_DEDUPE_MS = 15_000;
const DRAFT_MAX_AGE_MS = 60_000;
const INTENT_TIMEOUT_MS = patiently(5000);

const MAX_QUESTION_CHARS = 140;
const MIN_QUESTION_CHARS = 100;

/**
 * A goal as the user hears it, which is all that their yes is to: no more than fits into a question, and
 * nothing that a voice leaves out.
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

/** The question with which she offers to do something. */
export const proposalLine = (goal: string): string => `want me to ${goalToAsk(goal)}?`;

interface Offer {
  line: string;
  id: string;
}

/** What becomes of a wish to take over. Without an offer the question is on the table already. */
export type Decision =
  | Extract<Judgement, { kind: 'run' }>
  | (Extract<Judgement, { kind: 'propose' }> & { offer: Offer | null })
  | { kind: 'ignored'; goal: string; why: 'confirmed_this_turn' };

/** What the user's line says to an offer of hers. */
type Settlement =
  { kind: 'none' } | { kind: 'expired' | 'declined' | 'unsure' | 'affirmed'; goal: string };

/** Whether a line really asks for the goal, now. */
export type IntentCheck = (said: string, goal: string, signal: AbortSignal) => Promise<boolean>;

/**
 * Lets a companion take over the user's computer only for what they asked for, or said yes to. An
 * offer counts once it was heard to its end, and the user's next line settles it.
 */
export class ControlGate {
  /** The offer that is being said. */
  private draft: { goal: string; id: string; at: number; spoken: boolean } | null = null;
  /** The offer that the user can answer. */
  private pending: { goal: string; at: number } | null = null;
  private offers = 0;

  constructor(private readonly companionName = '') {}

  onUserLine(text: string, mic?: MicDoubt): Settlement {
    const { pending } = this;
    this.pending = null;
    if (!pending) return { kind: 'none' };
    const { goal, at } = pending;
    if (Date.now() - at > PENDING_CONTROL_TTL_MS) return { kind: 'expired', goal };
    if (!isAffirmation(text, this.companionName)) return { kind: 'declined', goal };
    return { kind: micInDoubt(mic) ? 'unsure' : 'affirmed', goal };
  }

  /** `intent` has the last word on what would run at once. */
  async decide(turn: ControlTurn, intent: IntentCheck, signal: AbortSignal): Promise<Decision> {
    const judgement = decideControl(turn);
    const { goal } = judgement;
    if (turn.confirmedThisTurn) return { kind: 'ignored', goal, why: 'confirmed_this_turn' };
    if (judgement.kind === 'propose') {
      return { ...judgement, offer: this.isOnTheTable(goal) ? null : this.offer(goal) };
    }
    this.clear();
    const inTime = AbortSignal.any([signal, timeLimit(INTENT_TIMEOUT_MS)]);
    const asked = intent(turn.userText ?? '', goal, inTime);
    const isMeant = await unlessAborted(asked, inTime).catch(() => false);
    if (isMeant === true && !signal.aborted) return judgement;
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

  /** The offer's line went out. */
  spoken(id: string): void {
    if (this.draft?.id === id) this.draft = { ...this.draft, spoken: true, at: Date.now() };
  }

  /** The offer's line was played, to its end or not. */
  heard(id: string, completed: boolean): 'stale' | 'dropped' | 'armed' {
    const { draft } = this;
    if (draft?.id !== id || !draft.spoken) return 'stale';
    this.draft = null;
    if (!completed || Date.now() - draft.at > DRAFT_MAX_AGE_MS) return 'dropped';
    this.pending = { goal: draft.goal, at: Date.now() };
    return 'armed';
  }

  /** Takes back what was offered; whether there was anything. */
  dropOffer(): boolean {
    const hadOffer = this.draft !== null || this.pending !== null;
    this.clear();
    return hadOffer;
  }

  clear(): void {
    this.draft = null;
    this.pending = null;
  }

  private isOnTheTable(goal: string): boolean {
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
