import type { Lifetime } from '../../link/lifetime';

const LEAVE_GROUP_MS = 2500;
const MIN_MS = 1800;
const QUIET_MS = 700;
const MAX_MS = 12_000;
const TICK_MS = 100;

interface Callbacks {
  /** Others stay on the line. */
  isGroup: () => boolean;
  /** Somebody speaks, or is about to. */
  isBusy: () => boolean;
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
    if (this.callbacks.isGroup()) await this.life.sleep(LEAVE_GROUP_MS);
    else await this.hearOut();
    this.leaving.delete(characterId);
    this.callbacks.onLeave(characterId);
  }

  /** Settles once nobody has anything more to say, or after a while. */
  private async hearOut(): Promise<void> {
    const begun = Date.now();
    let quietSince = begun;
    for (let now = begun; now - begun < MAX_MS; now = Date.now()) {
      if (this.callbacks.isBusy()) quietSince = now;
      if (now - begun >= MIN_MS && now - quietSince >= QUIET_MS) return;
      await this.life.sleep(TICK_MS);
    }
  }
}
