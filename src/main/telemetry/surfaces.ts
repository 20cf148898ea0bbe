import { Listeners } from '../service/listeners';

/** Where in the program its user is. */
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

/** The surface that was last in use. */
export const currentSurface = (): Surface | null => last;

export function noteSurface(surface: Surface | null): void {
  if (!surface || surface === last) return;
  last = surface;
  changed.notify(surface);
}

/** The surface that an event shows in use; what ends leaves the user where they were. */
export function surfaceForEvent(event: string): Surface | null {
  if (event.endsWith('_ended')) return null;
  return EVENTS.find(([names]) => names.test(event))?.[1] ?? null;
}
