const MAX_REPLY_MS = 45_000;
/** How long to wait for a late line after the answer has ended. */
const SETTLING_MS = 1500;

interface Reply {
  surface: 'voice';
  path: 'app' | 'in_game';
  /** Starts at 1 in each call. */
  turn: number;
  ms: number;
  outcome: 'replied' | 'silent' | 'error' | 'aborted';
}

interface Turn {
  seq: number;
  path: Reply['path'];
  startedAt: number;
  isQueued: boolean;
  hasFailed: boolean;
  timer: ReturnType<typeof setTimeout>;
}

/** Measures the time from the user's line to the first sound of the answer. */
export function createVoiceReplyClock(report: (reply: Reply) => void, now: () => number) {
  let turns = 0;
  let open: Turn | null = null;

  const close = (outcome: Reply['outcome']) => {
    if (!open) return;
    const { path, startedAt, timer } = open;
    clearTimeout(timer);
    open = null;
    const ms = Math.max(0, Math.round(now() - startedAt));
    report({ surface: 'voice', path, turn: turns, ms, outcome });
  };
  const giveUp = () => close(open?.isQueued || open?.hasFailed ? 'error' : 'silent');
  const turnOf = (seq: number) => (open?.seq === seq ? open : null);

  return {
    utterance(seq: number, path: Reply['path']): void {
      close('aborted');
      turns++;
      const timer = setTimeout(giveUp, MAX_REPLY_MS);
      open = { seq, path, startedAt: now(), isQueued: false, hasFailed: false, timer };
    },
    /** Called when a companion's line has been queued. */
    lineQueued(): void {
      if (open) open.isQueued = true;
    },
    audible: () => close('replied'),
    failed(seq: number): void {
      const turn = turnOf(seq);
      if (turn) turn.hasFailed = true;
    },
    /** Called when all companions have answered or chosen not to. */
    settled(seq: number): void {
      const turn = turnOf(seq);
      if (!turn || turn.isQueued) return;
      clearTimeout(turn.timer);
      turn.timer = setTimeout(() => turn === open && !turn.isQueued && giveUp(), SETTLING_MS);
    },
    end: () => close('aborted'),
  };
}
