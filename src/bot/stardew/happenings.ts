import type { Arrival } from '../body';
import type { ModMessage } from './messages';

const REPEAT_AFTER_MS = 15_000;
const BADLY_HURT = 0.35;

/** Returns a function that reports what happens and what people say on the farm. */
export function happeningsFor({ senses }: Arrival): (message: ModMessage) => void {
  const reportedAt = new Map<string, number>();
  /** Skip repeats: some events occur every second. */
  const notice = (what: string, when: 'soon' | 'later') => {
    if (Date.now() - (reportedAt.get(what) ?? 0) < REPEAT_AFTER_MS) return;
    reportedAt.set(what, Date.now());
    senses.noticed(what, when);
  };
  return (message) => {
    switch (message.t) {
      case 'chat': {
        const { from, text, kind, isHost } = message;
        // The game lets players write privately only to each other.
        if (kind === 'private') return;
        // Only the host is the player. Anybody can take a companion's name.
        return senses.heard(isHost ? 'player' : 'stranger', from, text);
      }
      case 'damaged': {
        const isBad = message.health < BADLY_HURT * message.maxHealth;
        return notice(`A ${message.attacker} hit you.`, isBad ? 'soon' : 'later');
      }
      case 'death':
        senses.count('deaths');
        return notice(`A ${message.cause} knocked you out. You woke up at the farm, hurt.`, 'soon');
      case 'survival':
        if (message.kind === 'retreat') return notice('You are badly hurt, and run.', 'soon');
        if (message.kind === 'ate') return notice(`You ate ${message.detail}.`, 'later');
        return notice('It is nearly two at night: you go home to bed.', 'soon');
      case 'night_soon':
        return notice(
          'It is ten in the evening. The day ends when the player goes to bed.',
          'later',
        );
      case 'day_started':
        return notice(
          `A new morning: ${message.season} ${message.day}, ${message.weather}.`,
          'soon',
        );
    }
  };
}
