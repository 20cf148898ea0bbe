import { Listeners } from '../service/listeners';

/** A part of the program that the user can be in. */
export type Surface = 'chat' | 'voice' | 'chess' | 'draw' | 'backseat' | 'game' | 'onboarding';

const EVENTS: readonly (readonly [names: RegExp, surface: Surface])[] = [
  [/^(?:chat_|first_moment_)/, 'chat'],
  [/^voice_call_/, 'voice'],
  [/^chess_/, 'chess'],
  [/^draw_/, 'draw'],
  [/^backseat_/, 'backseat'],
  [/^(?:character_summoned$|bot_session_|summon_)/, 'game'],
  [/^onboarding_/, 'onboarding'],
];

const changed = new Listeners<Surface>('surface');
let last: Surface | null = null;

export const onSurfaceChange = (listener: (surface: Surface) => void) => changed.add(listener);

export const currentSurface = (): Surface | null => last;

export function noteSurface(surface: Surface | null): void {
  if (!surface || surface === last) return;
  last = surface;
  changed.notify(surface);
}

/** Returns the surface that an event belongs to. Events about an end don't change the surface. */
export function surfaceForEvent(event: string): Surface | null {
  if (event.endsWith('_ended')) return null;
  return EVENTS.find(([names]) => names.test(event))?.[1] ?? null;
}
