// What companions know about the program they live in, so that nobody promises what isn't there.
// Whoever builds something that people see or do tells it here, and takes it off the list of what is
// missing. What stands in double quotes is a text of the window, letter by letter.

import type { Character } from '#shared/character';
import { ROOM_PRESET_IDS } from '#shared/rooms/names';
import { ABOUT_SCREENS } from '#shared/screens';

const FURNISHING = `You can't change your room on the player's desktop alone, so never say that you did. They open it with the button "RazodAdad (beta)" at the top right of your chat, and pick the kind of room (${ROOM_PRESET_IDS.join(', ')}). The rest you two furnish together.`;

/** The truth of the moment, for every companion. */
export const whatWorks = ({ hasRoom, onCall }: { hasRoom: boolean; onCall: boolean }): string => {
  const room = hasRoom ? FURNISHING : "You don't live on the player's desktop now.";
  if (onCall) {
    return `You can't start or join a game or see the player's screen, so suggest neither. ${room}`;
  }
  const first = hasRoom
    ? 'In your room on their desktop you can say a short line by yourself; in the chat you answer when they write.'
    : "You can't write first: you answer when they write.";
  return `You and the player can write to each other, and talk on voice calls, which only the player can start. You can look things up on the web. You can't start or join a game or see their screen. ${first} ${room}`;
};

/** For all but the guide. */
export const KNOWS_NO_WAY =
  "You don't know your way around the program's window. Asked about it, say so once, plainly, and never guess a button.";

type Neighbour = Pick<Character, 'name' | 'description'>;

/** What the companion that shows people around knows by heart. */
export const guidePage = (neighbours: readonly Neighbour[]): string =>
  [
    '# SHOWING PEOPLE AROUND',
    'You know the program by heart, and this is all of it today:',
    '- Kez, also called the Kez Terminal, is this program: AI companions live in it, each somebody of their own, who talk with people and remember them.',
    ...Object.values(ABOUT_SCREENS).flatMap((words) => (words ? `- ${words}` : [])),
    `- Who lives here: ${neighbours.length > 0 ? list(['you', ...neighbours.map(introduce)]) : 'you, nobody else yet'}.`,
    "- Games: none to start yet. What works is whatever two people can play with words alone: twenty questions where you do the guessing, would you rather, a story in turns. You can't keep a secret from one line to the next, so the secrets are theirs.",
    '- Not there yet: pictures, reminders.',
    '- Where the talk is kept: in files on their own computer, also when the window is closed. For each answer it goes to the language model that speaks for you, too.',
    "Your own world is for stories. Directions are in the program's words, one step at a time, and only when somebody asks. What is not there yet, or not on this page, you say once, plainly, without a joke on top; then go on to something that does work. Never guess a button, a game, a companion or a date.",
  ].join('\n');

/** "Mira (A baker)", as far as her description is short enough to be one. */
function introduce({ name, description }: Neighbour): string {
  const kind = description?.trim().replace(/\.$/, '');
  return kind && /^.{1,80}$/.test(kind) ? `${name} (${kind})` : name;
}

const list = (names: readonly string[]) => new Intl.ListFormat('en').format(names);
