import { filesFor } from '#shared/faces/layers';
import {
  DEFAULT_POSE,
  expressionBlinks,
  type FacepackManifest,
  posesOf,
  resolveExpressionName,
} from '#shared/faces/pack';
import type { FaceImageCache } from './imageCache';
import type { PosedExpression } from './scene';

interface Fade {
  from: PosedExpression;
  startedAt: number;
  ms: number;
}

const isSame = (a: PosedExpression, b: PosedExpression) =>
  a.expression === b.expression && a.pose === b.pose;

/**
 * Returns the look that the pack has for an expression. If it lacks the pose, another one is used.
 */
export function nearestLook(
  pack: FacepackManifest,
  expression: string,
  pose = DEFAULT_POSE,
): PosedExpression {
  const drawn = posesOf(pack, expression);
  return {
    expression: resolveExpressionName(pack, expression) ?? expression,
    pose: drawn.includes(pose) ? pose : (drawn[0] ?? pose),
  };
}

/** Fades between expressions and poses, each as soon as its pictures have loaded. */
export class LookChange {
  private fade: Fade | undefined;
  private awaited: { look: PosedExpression; isLoaded: boolean } | undefined;

  constructor(
    private readonly pack: FacepackManifest,
    private readonly images: FaceImageCache,
    public shown: PosedExpression,
    private readonly fadeMs: { expression: number; pose: number },
    /** Optional pictures of a look. It is shown even if they can't be loaded. */
    private readonly extrasOf: (look: PosedExpression) => string[] = () => [],
  ) {}

  get previous(): PosedExpression | undefined {
    return this.fade?.from;
  }

  /** Whether a look is fading or loading. */
  get isChanging(): boolean {
    return this.fade !== undefined || this.awaited?.isLoaded === false;
  }

  /** Whether all visible pictures allow blinking. */
  get blinks(): boolean {
    return [this.shown, this.previous ?? this.shown].every(({ expression }) =>
      expressionBlinks(this.pack, expression),
    );
  }

  /** Loads all poses of the current expression, for turning the head. */
  loadPoses(): void {
    const { expression } = this.shown;
    const files = posesOf(this.pack, expression).flatMap((pose) =>
      this.filesOf({ expression, pose }),
    );
    void this.images.load(files);
  }

  /**
   * Starts to show a look. Returns whether it has changed now. A running fade must end first, to
   * avoid a jump.
   */
  turnTo(wanted: PosedExpression, now: number): boolean {
    if (isSame(wanted, this.shown)) {
      this.awaited = undefined;
      return false;
    }
    if (!this.isReady(wanted)) this.load(wanted);
    if (this.fade || !this.isReady(wanted)) return false;
    const { expression, pose } = this.fadeMs;
    const isNewFace = wanted.expression !== this.shown.expression;
    this.fade = { from: this.shown, startedAt: now, ms: isNewFace ? expression : pose };
    this.shown = wanted;
    this.awaited = undefined;
    return true;
  }

  /** Returns the progress of the fade, up to 1, which ends it. */
  progress(now: number): number {
    if (!this.fade) return 1;
    const progress = Math.min(1, (now - this.fade.startedAt) / this.fade.ms);
    if (progress === 1) this.fade = undefined;
    return progress;
  }

  /** Frees pictures that aren't needed soon. */
  trim(): void {
    const needed = [this.shown, this.previous, this.awaited?.look].flatMap((look) =>
      look ? [...this.filesOf(look), ...this.extrasOf(look)] : [],
    );
    this.images.trim(new Set(needed));
  }

  private filesOf({ expression, pose }: PosedExpression): string[] {
    return filesFor(this.pack, expression, pose);
  }

  private isReady(look: PosedExpression): boolean {
    const has = (file: string) => this.images.has(file);
    const wereExtrasTried = this.awaited?.isLoaded === true && isSame(look, this.awaited.look);
    return this.filesOf(look).every(has) && (wereExtrasTried || this.extrasOf(look).every(has));
  }

  private load(look: PosedExpression): void {
    if (this.awaited && isSame(look, this.awaited.look)) return;
    const awaited = { look, isLoaded: false };
    this.awaited = awaited;
    this.images.load([...this.filesOf(look), ...this.extrasOf(look)]).then(() => {
      awaited.isLoaded = true;
    });
  }
}
