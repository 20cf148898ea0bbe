import type { CallEndReason, CallReport, InterruptKind } from '#shared/calls';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { createInterruptStats } from '../hearing/interruptStats';

/** Tells the main process who is on the line, and how the call was for each who leaves it. */
export class Attendance {
  /** Since when each companion has been connected; null while it rings for her. */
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

  /** A companion whom the main process may have seen hang up is still there. */
  stay(characterId: string): void {
    this.report({ characterId, active: true, live: true });
  }

  noteInterrupt = (kind: InterruptKind): void => this.interrupts.note(kind);

  /** So long nobody was there, which is no part of the call. */
  leaveOut(ms: number): void {
    for (const [id, since] of this.since) if (since !== null) this.since.set(id, since + ms);
  }

  /** Without a reason she was never reached. */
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

  /** The call goes on without its record. */
  private report(report: CallReport): void {
    const reported = kez.voiceCallSetActive(report).catch(() => {});
    // Her record tells when the two met last, and with that whether she is around.
    if (!report.live) void reported.then(() => refreshCharacter(report.characterId));
  }
}
