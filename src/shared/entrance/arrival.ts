import { type AnimaShownKind, isAnimaShownKind } from '../faces/anima';
import { isRecord } from '../json';

/** What a companion does in her room while she arrives. */
export const ARRIVAL_MODES = [
  /** The room says that the companion's avatar is still being prepared. */
  'wait',
  'hold',
  /** Plays the companion's entrance. */
  'enter',
  'show',
] as const;
type ArrivalMode = (typeof ARRIVAL_MODES)[number];

/** Why a companion appears on the desktop. */
export const ENTRANCE_TRIGGERS = ['first_link', 'move_in', 'switch', 'restore'] as const;
export type EntranceTrigger = (typeof ENTRANCE_TRIGGERS)[number];

export interface Arrival {
  mode: ArrivalMode;
  trigger: EntranceTrigger;
  /** Whether to make the message fainter, because the wait is taking long. */
  quiet?: true;
}

/** How a companion arrived, as reported by the room's page. */
export interface ArrivedReport {
  played: boolean;
  reduced: boolean;
  kind: AnimaShownKind | null;
}

const isArrivalMode = (value: unknown): value is ArrivalMode =>
  ARRIVAL_MODES.some((mode) => mode === value);

const isEntranceTrigger = (value: unknown): value is EntranceTrigger =>
  ENTRANCE_TRIGGERS.some((trigger) => trigger === value);

export function sanitizeArrival(value: unknown): Arrival | null {
  if (!isRecord(value)) return null;
  const { mode, trigger, quiet } = value;
  if (!isArrivalMode(mode) || !isEntranceTrigger(trigger)) return null;
  return mode === 'wait' && quiet === true ? { mode, trigger, quiet } : { mode, trigger };
}

export function sanitizeArrivedReport(value: unknown): ArrivedReport {
  const { played, reduced, kind } = isRecord(value) ? value : {};
  return {
    played: played === true,
    reduced: reduced === true,
    kind: isAnimaShownKind(kind) ? kind : null,
  };
}
