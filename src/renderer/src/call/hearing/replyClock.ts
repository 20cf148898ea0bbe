const LONGEST_MS = 45_000;
/** A line may still be on its way when the answer has ended. */
const SETTLING_MS = 1500;

interface Reply {
  surface: 'voice';
  path: 'app' | 'in_game';
  /** Counted from 1 in each call. */
  turn: number;
  ms: number;
  outcome: 'replied' | 'silent' | 'error' | 'aborted';
}

interface Turn {
  seq: number;
  path: Reply['path'];
  since: number;
  isQueued: boolean;
  hasFailed: boolean;
  timer: ReturnType<typeof setTimeout>;
}

/** Times the companions' answers in a call: from what the user said to the first sound. */
export function createVoiceReplyClock(report: (reply: Reply) => void, now: () => number) {
  let turns = 0;
  let open: Turn | null = null;

  const close = (outcome: Reply['outcome']) => {
    if (!open) return;
    const { path, since, timer } = open;
    clearTimeout(timer);
    open = null;
    const ms = Math.max(0, Math.round(now() - since));
    report({ surface: 'voice', path, turn: turns, ms, outcome });
  };
  const giveUp = () => close(open?.isQueued || open?.hasFailed ? 'error' : 'silent');
  const turnOf = (seq: number) => (open?.seq === seq ? open : null);

  return {
    utterance(seq: number, path: Reply['path']): void {
      close('aborted');
      turns++;
      const timer = setTimeout(giveUp, LONGEST_MS);
      open = { seq, path, since: now(), isQueued: false, hasFailed: false, timer };
    },
    /** A companion's line waits for its voice. */
    lineQueued(): void {
      if (open) open.isQueued = true;
    },
    audible: () => close('replied'),
    failed(seq: number): void {
      const turn = turnOf(seq);
      if (turn) turn.hasFailed = true;
    },
    /** Everybody has answered who wanted to. */
    settled(seq: number): void {
      const turn = turnOf(seq);
      if (!turn || turn.isQueued) return;
      clearTimeout(turn.timer);
      turn.timer = setTimeout(() => turn === open && !turn.isQueued && giveUp(), SETTLING_MS);
    },
    end: () => close('aborted'),
  };
}
