import type { BotInit } from '#shared/games/botMessages';
import { isRecord } from '#shared/json';
import type { Join } from '../body';
import { Voice } from '../bubbles';
import { isGuestIn } from '../guests';
import { snapshotOf } from './dashboard';
import { Place } from './place';
import { sceneOf } from './scene';
import { tools } from './tools';

/** Time left to report why she can't join, before the program gives up on her. */
const REPORT_MS = 4000;
const MIN_JOIN_MS = 5000;
const BUBBLE_BYTES = 160;

const GUIDE =
  "This is Don't Starve Together. Your body looks after itself: it keeps out of the dark, eats, heals, runs, fights what hits you or goes for the player, and sleeps when the player does. For all else you decide. When you are not busy, you stay near the player. A step is short: ten are a moment's run. Of what your character is said to own, you have only what is in your bag, and you can't summon anybody. You enter and leave the caves only with the player. Before you leave for good, put what you carry into a chest, and say which.";

/** Returns the description of her character in the game. */
function roleOf({ joinTarget, character }: BotInit): string {
  const { survivors, defaultBrief } = joinTarget;
  const own = isRecord(survivors) ? survivors[character.id] : undefined;
  return String((isRecord(own) && own.brief) || defaultBrief || '');
}

export const join: Join = async (arrival) => {
  const { init, program } = arrival;
  program.mark('runtime_loaded');
  const place = new Place(arrival);
  const patience = Math.min(init.summonDeadlineAt - Date.now(), init.readyBudgetMs) - REPORT_MS;
  try {
    await place.enter(Math.max(patience, MIN_JOIN_MS));
  } catch (error) {
    place.link.close();
    throw error;
  }
  program.mark('spawn');
  const { preferred_name: player } = init;
  const voice = new Voice(BUBBLE_BYTES, (text, whisperTo) => place.say(text, whisperTo));
  return {
    guide: `${GUIDE} ${roleOf(init)}`.trim(),
    tools: tools(place, player),
    scene: () =>
      place.isThere
        ? sceneOf(place, player)
        : 'You have no body at this moment, and get another one.',
    say: (line, whisperTo) => voice.say(line, whisperTo),
    stand: () => place.stand(),
    isWaiting: () => !place.isFollowing,
    isAlone: () => !place.isThere || !place.seesPlayer,
    playerPlace: () => place.player && [place.player.x, place.player.z],
    hasGuests: (name) => isGuestIn(place.survivor.sight.frame?.world.guests, name),
    dashboard: () => (place.isThere ? snapshotOf(place) : {}),
    leave: () => place.leave(),
  };
};
