import { type AnimaShownKind, isAnimaShownKind } from '../faces/anima';
import { isRecord } from '../json';

/** What she does in her room on the desktop, before she has arrived and when she does. */
export const ARRIVAL_MODES = [
  /** Her look is still on the way, and a line says so. */
  'wait',
  'hold',
  /** She comes in now, with her entrance. */
  'enter',
  'show',
] as const;
type ArrivalMode = (typeof ARRIVAL_MODES)[number];

/** Why she is on the desktop. */
export const ENTRANCE_TRIGGERS = ['first_link', 'move_in', 'switch', 'restore'] as const;
export type EntranceTrigger = (typeof ENTRANCE_TRIGGERS)[number];

export interface Arrival {
  mode: ArrivalMode;
  trigger: EntranceTrigger;
  /** The wait has taken too long, and goes on without a word. */
  quiet?: true;
}

/** How she came in, as the room's page saw it. */
export interface ArrivedReport {
  /** Her entrance was played. */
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
