import type { Lifetime } from '../../link/lifetime';

const MIN_MS = 1800;
const MIN_IN_GROUP_MS = 2500;
const QUIET_MS = 700;
const MAX_MS = 12_000;
const TICK_MS = 100;

interface Callbacks {
  /** Others stay on the line. */
  isGroup: () => boolean;
  /** The companion has more to say than the user has heard. */
  isSpeaking: (characterId: string) => boolean;
  /** The user speaks or waits for an answer, or another companion speaks before this one. */
  isHeldUp: (characterId: string) => boolean;
  onLeave: (characterId: string) => void;
}

/** Lets companions hang up, each once she has said what she wanted to say. */
export class Goodbyes {
  private readonly leaving = new Set<string>();

  constructor(
    private readonly life: Lifetime,
    private readonly callbacks: Callbacks,
  ) {}

  async say(characterId: string): Promise<void> {
    if (this.leaving.has(characterId)) return;
    this.leaving.add(characterId);
    await this.hearOut(characterId);
    if (this.leaving.delete(characterId)) this.callbacks.onLeave(characterId);
  }

  /**
   * The user had something more to say, and the companion has answered without a goodbye. Returns
   * whether she was about to leave.
   */
  takeBack(characterId: string): boolean {
    return this.leaving.delete(characterId);
  }

  /** Settles once the companion has nothing more to say, or after a while. */
  private async hearOut(characterId: string): Promise<void> {
    const { isGroup, isSpeaking, isHeldUp } = this.callbacks;
    const minMs = isGroup() ? MIN_IN_GROUP_MS : MIN_MS;
    let begun = Date.now();
    let quietSince = begun;
    for (let now = begun; now - begun < MAX_MS; now = Date.now()) {
      if (isHeldUp(characterId)) begun = now;
      if (isHeldUp(characterId) || isSpeaking(characterId)) quietSince = now;
      if (now - begun >= minMs && now - quietSince >= QUIET_MS) return;
      await this.life.sleep(TICK_MS);
    }
  }
}
