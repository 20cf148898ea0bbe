import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { FirstMoment } from '#shared/firstMoment';

const OFFERS: Readonly<Record<FirstMoment, string>> = {
  chess:
    'End it by inviting them to play a game of chess with you right now. Chess opens right here beside the chat and needs nothing installed.',
  minecraft:
    'End it by asking if they want you to join the Minecraft world they have open right now.',
  backseat:
    'End it by inviting them to share their screen and play a game while you watch and talk along. It works with any game, and they can start it right now.',
  call: 'End it by asking them one small thing that you want to know about them. They can write you the answer, or start a call right now and tell it.',
};

export const isGuide = (characterId: string): boolean =>
  characterId === DEFAULT_CHARACTER_UUIDS.juk;

/** The guide leads everybody through the first run, so the player already knows her. */
export const GUIDE_IS_KNOWN =
  "You two have met: you welcomed them to Kez, and told them your name and that you run this place. Go on from there, and don't introduce yourself again.";

/** Returns a companion's note for a first conversation that is a call. */
export const firstCallNote = (characterId: string): string => {
  const meeting = isGuide(characterId)
    ? GUIDE_IS_KNOWN
    : 'You and the player have never talked here before: with this call you meet.';
  return `[${meeting} Do not mention this note.]`;
};

/** Returns a companion's thought before she greets a user who has just arrived. */
export const firstMomentThought = (primary: FirstMoment): string =>
  `This human just finished setting up Kez, so this is their first time here. If you know their name, use it. Keep the whole greeting short. ${OFFERS[primary]} A button to start it will appear under your message, so you do not need to explain where to click.`;
