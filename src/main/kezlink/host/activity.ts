import { KEZLINK_HOST_FPS } from '#shared/entrance/hostStatus';

/** What hides the room, and what pauses it, in the order in which it is reported. */
const HIDING = ['window', 'room-occluded', 'box-occluded'] as const;
const HOLDING = ['locked', 'asleep', 'held'] as const;
export type Hiding = (typeof HIDING)[number];
type Hindrance = Hiding | (typeof HOLDING)[number];

export interface Activity {
  covered: boolean;
  paused: boolean;
  /** How many frames per second the room may draw; 0 if nobody sees it. */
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
    const active = (all: readonly Hindrance[]) => all.filter((it) => this.hindrances.has(it));
    const covered = active(HIDING).length > 0;
    const paused = active(HOLDING).length > 0;
    return {
      covered,
      paused,
      fps: covered || paused ? 0 : this.cap,
      reason: active([...HIDING, ...HOLDING]).join('+') || 'visible',
    };
  }

  /** Sets or clears the given hindrances. The others stay as they are. */
  set(change: Partial<Record<Hindrance, boolean>>): void {
    for (const [hindrance, isActive] of Object.entries(change)) {
      if (isActive) this.hindrances.add(hindrance as Hindrance);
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
    const hasChanged =
      covered !== this.last.covered || paused !== this.last.paused || fps !== this.last.fps;
    if (hasChanged) this.onChange(this.last);
  }
}
