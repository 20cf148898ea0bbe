import {
  type PackState,
  type PackStates,
  SPEECH_PACK_IDS,
  SPEECH_PACKS,
  type SpeechPackId,
} from '#shared/voice/packs';
import { Listeners } from '../../service/listeners';

type PackEvent =
  /** The packs on the disk. */
  | { kind: 'snapshot'; ready: SpeechPackId[] }
  | { kind: 'progress'; id: SpeechPackId; pct: number }
  | { kind: 'download-start' | 'done' | 'failed' | 'removed'; id: SpeechPackId };

const listeners = new Listeners<PackStates>('speech pack states');
let states = eachPack(() => ({ state: 'absent' }));

/** Calls `listener` with the states of all packs after every change. */
export const onPackStates = (listener: (states: PackStates) => void) => listeners.add(listener);

export function applyPackEvent(event: PackEvent): PackStates {
  states = reducePackState(states, event);
  listeners.notify(states);
  return states;
}

export function reducePackState(current: PackStates, event: PackEvent): PackStates {
  return eachPack((id) => {
    const pack = current[id];
    if (event.kind === 'snapshot') {
      if (pack.state === 'downloading') return pack;
      return { state: event.ready.includes(id) ? 'ready' : 'absent' };
    }
    if (event.id !== id) return pack;
    switch (event.kind) {
      case 'download-start':
        return { state: 'downloading', pct: 0 };
      case 'progress':
        // A second source starts again at 0, but the progress bar never moves back.
        if (pack.state !== 'downloading') return pack;
        return { ...pack, pct: Math.max(pack.pct ?? 0, Math.min(100, event.pct)) };
      case 'done':
        return { state: 'ready' };
      default:
        return { state: 'absent' };
    }
  });
}

function eachPack(stateOf: (id: SpeechPackId) => Omit<PackState, 'bytes'>): PackStates {
  return Object.fromEntries(
    SPEECH_PACK_IDS.map((id) => [id, { ...stateOf(id), bytes: SPEECH_PACKS[id].archiveBytes }]),
  ) as PackStates;
}
