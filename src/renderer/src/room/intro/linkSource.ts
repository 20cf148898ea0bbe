import type { AnimaStage, AnimaStatus } from '#shared/faces/anima';
import { kez } from '../../link/kez';
import { Lifetime } from '../../link/lifetime';
import { emptyLog, instantLog, type LinkEvent, type LinkLog, type LinkMilestone } from './linkLog';

/** Tells how the link gets on. */
export interface LinkSource {
  /** What is known from the start. */
  log: LinkLog;
  /** How far her look was when the link began. */
  startStage(): AnimaStage | 'none';
  subscribe(listener: (event: LinkEvent) => void): () => void;
}

/** Everything is there already, as when the intro is played again. */
export const instantSource = (): LinkSource => ({
  log: instantLog(),
  startStage: () => 'none',
  subscribe: () => () => {},
});

const OFFLINE_MS = 5000;

/** The milestones that a stage of her look has behind it; each list goes on from the one before. */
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

/** Has her look made, and follows it and her room; `outcome` tells whether that has come up. */
export function lookSource(characterId: string, outcome: Promise<boolean>): LinkSource {
  let startStage: AnimaStage | 'none' = 'none';
  return {
    log: emptyLog(),
    startStage: () => startStage,
    subscribe(listener) {
      const link = new Lifetime();
      const say = (event: LinkEvent) => {
        if (!link.isOver) listener(event);
      };
      link.atEnd(
        kez.onKezlinkAnima((status) => {
          if (status.characterId === characterId) eventsOf(status).forEach(say);
        }),
      );
      kez.kezlinkAnimaPrepare(characterId, 'host_start').then(
        (status) => {
          if (status.stage && status.stage !== 'checking') startStage = status.stage;
          eventsOf(status).forEach(say);
        },
        () => say({ kind: 'failed', failure: 'error' }),
      );
      void outcome.then((isUp) =>
        say(isUp ? { kind: 'milestone', milestone: 'host' } : { kind: 'failed', failure: 'host' }),
      );

      let forgive = () => {};
      const onOffline = () => {
        forgive();
        forgive = link.after(OFFLINE_MS, () => say({ kind: 'failed', failure: 'offline' }));
      };
      if (!navigator.onLine) onOffline();
      const { signal } = link;
      addEventListener('offline', onOffline, { signal });
      addEventListener('online', () => forgive(), { signal });
      return () => link.end();
    },
  };
}
