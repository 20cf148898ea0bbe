import type { CallEndReason, CallReport, InterruptKind } from '#shared/calls';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { createInterruptStats } from '../hearing/interruptStats';

/** Reports to the main process who is on the call, and statistics for each who leaves. */
export class Attendance {
  /** When each companion was connected; `null` while the call rings. */
  private readonly since = new Map<string, number | null>();
  private readonly interrupts = createInterruptStats();

  ring(characterId: string): void {
    this.since.set(characterId, null);
    this.report({ characterId, active: true });
  }

  connect(characterId: string): void {
    this.since.set(characterId, Date.now());
    this.interrupts.join(characterId);
    this.report({ characterId, active: true, live: true });
  }

  /** Corrects the main process, which may have noted that this companion hung up. */
  stay(characterId: string): void {
    this.report({ characterId, active: true, live: true });
  }

  noteInterrupt = (kind: InterruptKind): void => this.interrupts.note(kind);

  /** Removes this time from the call, because the computer slept. */
  excludeTime(ms: number): void {
    for (const [id, since] of this.since) if (since !== null) this.since.set(id, since + ms);
  }

  /** Without a `reason`, the companion was never reached. */
  leave(characterId: string, reason?: CallEndReason): void {
    const since = this.since.get(characterId);
    if (since === undefined) return;
    this.since.delete(characterId);
    this.report({
      characterId,
      active: false,
      ...(reason && { reason }),
      ...(since !== null && {
        connectedMs: Math.max(0, Date.now() - since),
        interrupts: this.interrupts.take(characterId),
      }),
    });
  }

  /** Errors are ignored: the call works without its record. */
  private report(report: CallReport): void {
    const reported = kez.voiceCallSetActive(report).catch(() => {});
    // The companion's record has the time of the last call, which her status depends on.
    if (!report.live) void reported.then(() => refreshCharacter(report.characterId));
  }
}
