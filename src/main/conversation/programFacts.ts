// What companions know about the program they live in, so that nobody promises what isn't there.
// Whoever builds something that people see or do tells it here, and takes it off the list of what is
// missing. What stands in double quotes is a text of the window, letter by letter.

import type { Character } from '#shared/character';
import { ROOM_PRESET_IDS } from '#shared/rooms/names';
import { ABOUT_SCREENS } from '#shared/screens';

const FURNISHING = `Your room on the player's desktop you can change only together with them, while its editor is open, so never say that you did it alone. The button "RazodAdad (beta)" at the top right of your chat opens the editor. There they pick the kind of room (${ROOM_PRESET_IDS.join(', ')}), and you two furnish it.`;

const NO_ROOM = "You don't live on the player's desktop now";
const MOVING_IN = `${NO_ROOM}, but you could, in a room of your own: they move you in with the button "RazodAdad (beta)" at the top right of your chat.`;

interface Moment {
  hasRoom: boolean;
  canMoveIn?: boolean;
  onCall: boolean;
  searches: boolean;
}

/** The truth of the moment, for every companion. */
export const whatWorks = ({ hasRoom, canMoveIn, onCall, searches }: Moment): string => {
  const room = hasRoom ? FURNISHING : canMoveIn ? MOVING_IN : `${NO_ROOM}.`;
  if (onCall) {
    return `You can't start or join a game or see the player's screen, so suggest neither. ${room}`;
  }
  const first = hasRoom
    ? 'In your room on their desktop you can say a short line by yourself; in the chat you answer when they write.'
    : "You can't write first: you answer when they write.";
  const web = searches ? ' You can look things up on the web.' : '';
  return `You and the player can write to each other, and talk on voice calls, which only the player can start.${web} You can't start or join a game or see their screen. ${first} ${room}`;
};

/** For all but the guide, who may live here too. */
export const knowsNoWay = (guide?: string): string =>
  [
    "Of the program's window you know only the buttons that you are told of here. Asked about anything else in it, say so once, plainly, and never guess a button.",
    ...(guide ? [`${guide}, another companion here, knows it by heart: send them there.`] : []),
  ].join(' ');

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
    "- Not there yet: pictures, reminders. Text has no size of its own; the scale in their system's display settings makes everything here bigger too.",
    '- What somebody tells one companion, the others never hear, unless they were on that call as well.',
    '- Where the talk is kept: in files on their own computer, also when the window is closed. For each answer it goes to the language model that speaks for you, too.',
    "Your own world is for stories. Directions are in the program's words, one step at a time, and only when somebody asks. What is not there yet, or not on this page, you say once, plainly, without a joke on top; then go on to something that does work. Never guess a button, a game, a companion or a date.",
  ].join('\n');

/** "Mira (A baker)", as far as her description is short enough to be one. */
function introduce({ name, description }: Neighbour): string {
  const kind = description?.trim().replace(/\.$/, '');
  return kind && /^.{1,80}$/.test(kind) ? `${name} (${kind})` : name;
}

const list = (names: readonly string[]) => new Intl.ListFormat('en').format(names);
