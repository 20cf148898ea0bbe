import type { Join } from '../body';
import { Voice } from '../bubbles';
import { isGuestIn } from '../guests';
import { snapshotOf } from './dashboard';
import { Farmhand } from './farmhand';
import { happeningsFor } from './happenings';
import { sceneOf } from './scene';
import { tools } from './tools';

/** The length of one line over her head. The game shows it in a single row, about 20 pixels a letter. */
const BUBBLE_BYTES = 60;

const GUIDE =
  'This is Stardew Valley, on the farm of the player. You are a farmhand with a bag, gold and energy of your own. Your body looks after itself: it defends itself, eats when exhausted, and goes home late at night. For all else you decide. When you are not busy, you stay near the player. An hour there is three quarters of a minute. You can’t talk with the villagers, nor join festivals. Without bus or boat, you can’t get to the desert, the skull cavern or the island; you go down the mine only with the player; people give you things only through a chest; and you can neither earn gold nor hand it over, so you can’t buy more once yours is spent.';

export const join: Join = async (arrival) => {
  const { init, program } = arrival;
  program.mark('runtime_loaded');
  const farmhand = new Farmhand(arrival, happeningsFor(arrival));
  await farmhand.enter();
  await farmhand.order('follow');
  program.mark('spawn');
  const { preferred_name: player } = init;
  const voice = new Voice(BUBBLE_BYTES, (text) => farmhand.say(text));
  return {
    guide: GUIDE,
    tools: tools(farmhand, player),
    scene: () =>
      farmhand.observation ? sceneOf(farmhand.observation, player) : 'You have just woken up.',
    say: (line) => voice.say(line),
    stand: () => {
      const wasFollowing = Boolean(farmhand.observation?.follow);
      farmhand.stand();
      return () => {
        if (wasFollowing && !farmhand.isSentAway) void farmhand.order('follow').catch(() => {});
      };
    },
    isWaiting: () => farmhand.observation?.follow === null,
    isAlone: () => !farmhand.observation?.player.sameLocation,
    playerPlace() {
      const { location, x, y } = farmhand.observation?.player ?? {};
      return [location, x, y];
    },
    hasGuests: (name) => isGuestIn(farmhand.observation?.guests, name),
    dashboard: () => snapshotOf(farmhand.observation),
    leave: () => farmhand.leave(),
  };
};
