import type { Arrival } from '../body';
import type { Told } from './messages';

const TOLD_MS = 15_000;
const BADLY_HURT = 0.35;

/** Returns a function that reports what happens and what people say on the farm. */
export function happeningsFor({ senses }: Arrival): (told: Told) => void {
  const toldAt = new Map<string, number>();
  /** Skip repeats: some events occur every second. */
  const notice = (what: string, when: 'soon' | 'later') => {
    if (Date.now() - (toldAt.get(what) ?? 0) < TOLD_MS) return;
    toldAt.set(what, Date.now());
    senses.noticed(what, when);
  };
  return (told) => {
    switch (told.t) {
      case 'chat': {
        const { from, text, isHost } = told;
        // Only the host is the player. Anybody can take a companion's name.
        return senses.heard(isHost ? 'player' : 'stranger', from, text);
      }
      case 'damaged': {
        const isBad = told.health < BADLY_HURT * told.maxHealth;
        return notice(`A ${told.attacker} hit you.`, isBad ? 'soon' : 'later');
      }
      case 'death':
        senses.count('deaths');
        return notice(`A ${told.cause} knocked you out. You woke up at the farm, hurt.`, 'soon');
      case 'survival':
        if (told.kind === 'retreat') return notice('You are badly hurt, and run.', 'soon');
        if (told.kind === 'ate') return notice(`You ate ${told.detail}.`, 'later');
        return notice('It is nearly two at night: you go home to bed.', 'soon');
      case 'night_soon':
        return notice(
          'It is ten in the evening. The day ends when the player goes to bed.',
          'later',
        );
      case 'day_started':
        return notice(`A new morning: ${told.season} ${told.day}, ${told.weather}.`, 'soon');
    }
  };
}
