import type { Lifetime } from '../../link/lifetime';

const MIN_MS = 1800;
const MIN_IN_GROUP_MS = 2500;
const QUIET_MS = 700;
const MAX_MS = 12_000;
const TICK_MS = 100;

interface Callbacks {
  /** There are other companions on the call. */
  isGroup: () => boolean;
  /** The companion's lines are playing or waiting. */
  isSpeaking: (characterId: string) => boolean;
  /** The user speaks or waits for an answer, or another companion speaks first. */
  isHeldUp: (characterId: string) => boolean;
  onLeave: (characterId: string) => void;
}

/** Lets companions hang up after they have finished speaking. */
export class Goodbyes {
  private readonly leaving = new Set<string>();

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  async say(characterId: string): Promise<void> {
    if (this.leaving.has(characterId)) return;
    this.leaving.add(characterId);
    await this.waitUntilQuiet(characterId);
    if (this.leaving.delete(characterId)) this.callbacks.onLeave(characterId);
  }

  /**
   * Cancels a goodbye, because the companion has answered the user since. Returns whether she was
   * about to leave.
   */
  cancel(characterId: string): boolean {
    return this.leaving.delete(characterId);
  }

  /** Settles when the companion has finished speaking, or after `MAX_MS`. */
  private async waitUntilQuiet(characterId: string): Promise<void> {
    const { isGroup, isSpeaking, isHeldUp } = this.callbacks;
    const minMs = isGroup() ? MIN_IN_GROUP_MS : MIN_MS;
    let startedAt = Date.now();
    let quietSince = startedAt;
    for (let now = startedAt; now - startedAt < MAX_MS; now = Date.now()) {
      if (isHeldUp(characterId)) startedAt = now;
      if (isHeldUp(characterId) || isSpeaking(characterId)) quietSince = now;
      if (now - startedAt >= minMs && now - quietSince >= QUIET_MS) return;
      await this.life.sleep(TICK_MS);
    }
  }
}
