import { KEZLINK_HOST_FPS } from '#shared/entrance/hostStatus';

/** What hides the room, and then what holds it, in the order in which they are told. */
const HIDING = ['window', 'room-occluded', 'box-occluded'] as const;
const HOLDING = ['locked', 'asleep', 'held'] as const;
export type Hiding = (typeof HIDING)[number];
type Hindrance = Hiding | (typeof HOLDING)[number];

export interface Activity {
  covered: boolean;
  paused: boolean;
  /** How many frames a second the room may draw: none that nobody sees. */
  fps: number;
  reason: string;
}

/** Decides how fast the room may draw. */
export class RoomActivity {
  private readonly hindrances = new Set<Hindrance>();
  private cap = KEZLINK_HOST_FPS;
  private last = this.current;

  constructor(private readonly onChange: (activity: Activity) => void) {}

  get current(): Activity {
    const there = (all: readonly Hindrance[]) => all.filter((it) => this.hindrances.has(it));
    const covered = there(HIDING).length > 0;
    const paused = there(HOLDING).length > 0;
    return {
      covered,
      paused,
      fps: covered || paused ? 0 : this.cap,
      reason: there([...HIDING, ...HOLDING]).join('+') || 'visible',
    };
  }

  /** Says which hindrances there are now; the others stay as they are. */
  set(change: Partial<Record<Hindrance, boolean>>): void {
    for (const [hindrance, isThere] of Object.entries(change)) {
      if (isThere) this.hindrances.add(hindrance as Hindrance);
      else this.hindrances.delete(hindrance as Hindrance);
    }
    this.notifyIfChanged();
  }

  setCap(fps: number): void {
    this.cap = fps;
    this.notifyIfChanged();
  }

  private notifyIfChanged(): void {
    const { covered, paused, fps } = this.last;
    this.last = this.current;
    const isNews =
      covered !== this.last.covered || paused !== this.last.paused || fps !== this.last.fps;
    if (isNews) this.onChange(this.last);
  }
}
