import type { AnimaStage, AnimaStatus } from '#shared/faces/anima';
import { kez } from '../../link/kez';
import { Lifetime } from '../../link/lifetime';
import { emptyLog, instantLog, type LinkEvent, type LinkLog, type LinkMilestone } from './linkLog';

/** Reports the progress of the link. */
export interface LinkSource {
  /** The steps that are complete from the start. */
  log: LinkLog;
  /** The state of the companion's figure when the link began. */
  startStage(): AnimaStage | 'none';
  subscribe(listener: (event: LinkEvent) => void): () => void;
}

/** Returns a source in which everything is ready, for a replay of the film. */
export const instantSource = (): LinkSource => ({
  log: instantLog(),
  startStage: () => 'none',
  subscribe: () => () => {},
});

const OFFLINE_MS = 5000;

/** The steps that each stage of the companion's figure has completed. */
const REACHED: Record<Exclude<AnimaStage, 'checking' | 'offline' | 'failed'>, LinkMilestone[]> = {
  requesting: ['sent'],
  queued: ['sent', 'answered'],
  running: ['sent', 'answered', 'running'],
  downloading: ['sent', 'answered', 'running', 'baked'],
  ready: ['sent', 'answered', 'running', 'baked', 'installed'],
  unavailable: ['sent', 'answered', 'running', 'baked', 'installed'],
};

function eventsOf({ stage = 'ready', failure = 'error' }: Partial<AnimaStatus>): LinkEvent[] {
  if (stage === 'checking') return [];
  if (stage === 'offline') return [{ kind: 'failed', failure: 'offline' }];
  if (stage === 'failed') return [{ kind: 'failed', failure }];
  return REACHED[stage].map((milestone) => ({ kind: 'milestone', milestone }));
}

/**
 * Creates the companion's figure, and reports on it and on her room. `outcome` resolves to whether
 * the room has appeared.
 */
export function lookSource(characterId: string, outcome: Promise<boolean>): LinkSource {
  let startStage: AnimaStage | 'none' = 'none';
  return {
    log: emptyLog(),
    startStage: () => startStage,
    subscribe(listener) {
      const link = new Lifetime();
      const report = (event: LinkEvent) => {
        if (!link.isOver) listener(event);
      };
      link.atEnd(
        kez.onKezlinkAnima((status) => {
          if (status.characterId === characterId) eventsOf(status).forEach(report);
        }),
      );
      kez.kezlinkAnimaPrepare(characterId, 'host_start').then(
        (status) => {
          if (status.stage && status.stage !== 'checking') startStage = status.stage;
          eventsOf(status).forEach(report);
        },
        () => report({ kind: 'failed', failure: 'error' }),
      );
      void outcome.then((isUp) =>
        report(
          isUp ? { kind: 'milestone', milestone: 'host' } : { kind: 'failed', failure: 'host' },
        ),
      );

      let cancelFailure = () => {};
      const onOffline = () => {
        cancelFailure();
        cancelFailure = link.after(OFFLINE_MS, () =>
          report({ kind: 'failed', failure: 'offline' }),
        );
      };
      if (!navigator.onLine) onOffline();
      const { signal } = link;
      addEventListener('offline', onOffline, { signal });
      addEventListener('online', () => cancelFailure(), { signal });
      return () => link.end();
    },
  };
}
