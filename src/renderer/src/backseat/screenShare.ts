import type { GameSelection } from '#shared/backseat/games';
import type { BackseatEndReason, BackseatStartTrigger } from '#shared/backseat/reasons';
import type { BackseatSource, BackseatState } from '#shared/backseat/session';
import { kez } from '../link/kez';
import { Lifetime } from '../link/lifetime';
import type { Share } from '../stores/sharing';
import { startCapture } from './capture/capture';
import { captureErrorClass } from './capture/stream';
import type { Capture } from './capture/types';
import { pickReacquireSource, sourcesOfNow } from './sources';

const REACQUIRE_FIRST_MS = 500;
const REACQUIRE_GAP_MS = 1500;
const REACQUIRE_TRIES = 4;

/** She was ready to look, and there was no picture. */
export class NoPicture extends Error {}

interface Options {
  game?: GameSelection;
  trigger: BackseatStartTrigger;
  /** Settles when nobody else sees the screen any more. */
  isFree?: Promise<unknown>;
  onPicture: (share: Share) => void;
  /** It has ended by itself; `isLost` says that its picture did. */
  onOver: (isLost: boolean) => void;
}

/** One companion sees a window or a screen, from the user's choice to the end. */
export class ScreenShare {
  private readonly life = new Lifetime();
  private readonly session: Promise<BackseatState | undefined>;
  private capture: Capture | null = null;
  private ending: Promise<void> | undefined;

  constructor(
    private readonly characterId: string,
    private source: BackseatSource,
    private readonly options: Options,
  ) {
    this.session = this.open();
    this.life.atEnd(
      kez.onBackseatLine((line) => {
        const isHers = line.characterId === characterId && !line.who;
        if (isHers) this.capture?.noteSpoke(line.quietExtraMs);
      }),
    );
    this.life.atEnd(
      kez.onBackseatState((state) => {
        if (state.characterId !== characterId) return;
        // As while the screen is locked.
        this.capture?.setPaused(state.phase === 'paused');
        if (state.phase === 'ended' && this.capture) this.giveUp('capture_lost', false);
      }),
    );
  }

  get isOver(): boolean {
    return this.life.isOver;
  }

  /** Settles once she sees it, or it is over; rejects when she can't. */
  async begin(): Promise<void> {
    await this.session;
    if (this.isOver) return;
    try {
      await this.look(this.source);
    } catch (error) {
      void this.end(`capture_failed:${captureErrorClass(error)}`);
      throw new NoPicture('no picture', { cause: error });
    }
  }

  /** Settles when the main process knows it, too. */
  end(reason: BackseatEndReason): Promise<void> {
    this.ending ??= this.close(reason);
    return this.ending;
  }

  private async open(): Promise<BackseatState | undefined> {
    await this.options.isFree;
    if (this.isOver) return undefined;
    const { id, name } = this.source;
    const { game, trigger } = this.options;
    return kez.backseatStart(this.characterId, id, name, 'voice', game, trigger);
  }

  private async close(reason: BackseatEndReason): Promise<void> {
    this.life.end();
    this.capture?.stop();
    // What ends while it begins has a session a moment later.
    await this.session.then(() => kez.backseatEnd(this.characterId, reason)).catch(() => {});
  }

  private async look(source: BackseatSource, skipOpening = false): Promise<void> {
    const state = await this.session;
    const capture = await startCapture(this.characterId, source.id, source.name, {
      onEnded: () => {
        if (this.capture === capture) void this.findAgain();
      },
      skipOpening,
      mayAct: state?.mayAct,
    });
    if (this.isOver) return capture.stop();
    this.capture = capture;
    this.source = source;
    const { stream, watcher } = capture;
    const { characterId } = this;
    this.options.onPicture({ characterId, sourceName: source.name, stream, watcher });
  }

  /** A window can be back after a moment, as when a game changes to the full screen. */
  private async findAgain(): Promise<void> {
    const lostAt = Date.now();
    for (let tries = 0; tries < REACQUIRE_TRIES; tries++) {
      await this.life.sleep(tries === 0 ? REACQUIRE_FIRST_MS : REACQUIRE_GAP_MS);
      const sources = await this.life.during(sourcesOfNow());
      const found = pickReacquireSource(sources, this.source, kez.platform);
      if (found === 'stopped_by_os') return this.giveUp('capture_stopped_by_os');
      if (!found) continue;
      try {
        await this.look(found.source, true);
      } catch (error) {
        console.warn('[backseat] capture recovery failed:', error);
        continue;
      }
      kez.track('backseat_capture_recovered', {
        character_id: this.characterId,
        match: found.match,
        gap_ms: Date.now() - lostAt,
      });
      return;
    }
    this.giveUp('capture_lost');
  }

  private giveUp(reason: BackseatEndReason, isLost = true): void {
    if (this.isOver) return;
    void this.end(reason);
    this.options.onOver(isLost);
  }
}
