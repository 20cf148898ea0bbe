import { GAME_IDS, GAME_NAMES, type GameId } from '#shared/games/names';
import { saysNothing } from './saysNothing';

const ALIASES: Readonly<Record<GameId, readonly string[]>> = {
  minecraft: ['minecraft', 'mc'],
  stardew: ['stardew valley', 'stardew', 'sdv'],
  dontstarve: ['dont starve together', 'dont starve', 'dontstarve', 'dst'],
};

const STEP_CHARS = 200;

/** Quotation marks around a model's answer. */
export const QUOTES = /^["'“”‘’`]+|["'“”‘’`]+$/g;

/** At most `max` characters, cut between words where that costs less than half. */
export function cutAtWord(text: string, max: number): string {
  if (text.length <= max) return text;
  const cut = text.slice(0, max);
  const blank = cut.lastIndexOf(' ');
  return (blank > max / 2 ? cut.slice(0, blank) : cut).trim();
}

export function normalizeNextStep(raw: unknown): string | null {
  const text = typeof raw === 'string' ? raw.replace(/\s+/g, ' ').trim() : '';
  return cutAtWord(text, STEP_CHARS) || null;
}

/** Returns a plan as it is written in a companion's notes. */
export function nextStepMemoryLine(step: string, game: GameId | 'none' | null): string {
  const where = game && game !== 'none' ? ` in ${GAME_NAMES[game]}` : '';
  return `Plan for next time${where}: ${step}`;
}

export function parsePlanLine(text: string): { step: string; game: GameId | null } | null {
  const [, game = '', step] =
    /^plan for next time(?:\s+in\s+([^:]{1,60}?))?\s*:\s*(.+)$/is.exec(text.trim()) ?? [];
  return step ? { step: step.trim(), game: gameIdFromName(game) } : null;
}

function gameIdFromName(name: string): GameId | null {
  const words = name
    .toLowerCase()
    .replace(/\([^)]*\)\s*$/, '')
    .replace(/['’`]/g, '')
    .replace(/[^a-z0-9]+/g, ' ')
    .trim()
    .replace(/^the /, '');
  return GAME_IDS.find((id) => ALIASES[id].includes(words)) ?? null;
}

/** Reads a model's answer to which game a plan is for. Returns `null` if it is unclear. */
export function parsePlanGame(raw: unknown): GameId | 'none' | null {
  if (typeof raw !== 'string') return null;
  const answer = raw.replace(/^[\s*_"'`“”‘’]+|[\s*_"'`“”‘’.。]+$/g, '');
  return saysNothing(answer) ? 'none' : gameIdFromName(answer);
}
