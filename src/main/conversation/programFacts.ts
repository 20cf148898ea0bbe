// What companions know about the program, so that they promise nothing that it can't do. If you add
// something that users see or do, describe it here. Texts of the window are in double quotes, and
// must match exactly.

import { canWatch } from '#shared/games/catalogue';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { ROOM_PRESET_LABEL } from '#shared/rooms/presetLabel';
import { ABOUT_ROOMS, ABOUT_SCREENS, ABOUT_SHARING } from '#shared/screens';

const ROOM_BUTTON =
  '"RazodAdad (beta)", the button beside the telephone at the top right of your chat';

const KINDS = Object.values(ROOM_PRESET_LABEL)
  .map((kind) => `"${kind}"`)
  .join(', ');

const FURNISHING = `Your room on the player's desktop you can change only together with them, while its editor is open, so never say that you did it alone. ${ROOM_BUTTON}, opens the editor. There they pick the kind of room (${KINDS}), and you two furnish it.`;

const MOVING_IN = `You don't live on the player's desktop now, but you could, in a room of your own: they move you in with ${ROOM_BUTTON}.`;

/** Answers what users may want to know before they confide in a companion. */
export const ABOUT_YOUR_TALK =
  'Your talk with the player is kept in files on this computer, and goes to the language model that speaks for you, on calls also to what gives you a voice and understands theirs. You can\'t delete a line or a note: asked to forget something, say that you can only leave it alone from now on, and that "Reset memory" on your page deletes all that you two have, the chat too. No other companion hears it, except on a call that they share: a line after "(NAME, on the call):" was theirs, not the player\'s. What you know nothing of may be long ago, or was said on another computer of theirs and stayed there: don\'t deny it, say so, and have them tell you again. They can change your picture; you don\'t see it, so believe what they say of it.';

interface Moment {
  hasRoom: boolean;
  /** The companion's prompt lists games that the two could play. */
  hasGames?: boolean;
  canMoveIn?: boolean;
  onCall: boolean;
  /** The latest plan, in the companion's words and as the home screen shows it. */
  leftOpen?: { step: string; text: string; game: GameId | null } | undefined;
  /** The name of another companion who sees the player's screen. */
  screenWatcher?: string | undefined;
}

const isSame = ({ step, text }: NonNullable<Moment['leftOpen']>) =>
  step.toLowerCase() === text.toLowerCase();

/** Tells every companion what can be done at the moment. */
export const currentOptionsNote = (moment: Moment): string => {
  const { hasRoom, hasGames, canMoveIn, onCall, leftOpen, screenWatcher } = moment;
  const room = hasRoom ? FURNISHING : canMoveIn ? MOVING_IN : '';
  const share = onCall
    ? '"Share screen", the screen with an arrow among the buttons of the call'
    : '"Backseat", the screen with an arrow at the top right of your chat';
  const sight = screenWatcher
    ? `The player is showing their screen to ${screenWatcher}, and you can't see it`
    : `The player can't send you pictures, and you can't see their screen${canWatch() ? ` until they share it, with ${share}` : ''}`;
  const missing = hasGames ? sight : `There are no games to join yet. ${sight}`;
  if (onCall) return `${missing}. ${room}`.trim();
  const first = `You can't write or call first${hasRoom ? ', only say a short line in your room on their desktop' : ''}: they call you with the telephone at the top right of your chat.`;
  const where = leftOpen?.game ? ` in ${GAME_NAMES[leftOpen.game]}` : '';
  const next = leftOpen
    ? `You two left this open last time${where}: "${leftOpen.step}". Their home screen may still show it${isSame(leftOpen) ? '' : `, as "${leftOpen.text}"`}. Come back to it once, when it fits; it may not have happened yet.`
    : 'What you two leave open may stand on their home screen.';
  return `${missing}. ${first} ${next} ${room}`.trim();
};

/** For all companions but the guide. `guide` is her name if she lives here too. */
export const windowUnknownNote = (guide?: string): string =>
  [
    "Of the program's window you know only the buttons named here. Asked about anything else in it, say so plainly, and guess nothing.",
    ...(guide ? [`${guide}, another companion here, knows it by heart: send them there.`] : []),
  ].join(' ');

const isMac = process.platform === 'darwin';
const CTRL = isMac ? 'Cmd' : 'Ctrl';
const KEYS = `${CTRL} and 1 to 4 opens the chat of one of the round faces, counted from the top, ${CTRL} and comma the settings; ${isMac ? 'Cmd and [' : 'Alt and the left arrow'} leads back; ${CTRL}, Shift and M mutes them on a call, and lets them be heard again. ${CTRL} and plus makes everything in the window larger, ${CTRL} and minus smaller, ${CTRL} and 0 as it was.`;

const afterCloseNote = (hasRooms: boolean) =>
  [
    isMac ? 'Kez itself stays in the Dock until they quit it.' : '',
    hasRooms
      ? 'With "Open on login", in "Settings", Kez starts with the computer, and a room on the desktop stays without the window.'
      : '',
  ]
    .filter(Boolean)
    .join(' ');

/** Returns what the guide knows about the program. */
export const guidePage = (
  neighbours: readonly string[],
  { hasRooms = false, hasGames = false } = {},
): string =>
  [
    '# SHOWING PEOPLE AROUND',
    'You know the program by heart, and this is all of it today:',
    '- Kez, or the Kez Terminal, is this program: AI companions live in it, each somebody of their own, who talk with people and remember them.',
    ...Object.values(ABOUT_SCREENS).flatMap((words) => (words ? `- ${words}` : [])),
    ...(canWatch() ? [`- ${ABOUT_SHARING}`] : []),
    `- ${hasRooms ? ABOUT_ROOMS : 'Not on this computer: rooms on the desktop for companions to live in.'}`,
    `- Who lives here: ${neighbours.length > 0 ? list(['you', ...neighbours]) : 'you, nobody else yet'}.`,
    '- What it costs: the window names no price for "Kez", and you know none; but Kez never asks for payment details, so it can\'t charge them. With a key of their own they pay its provider: "My keys" shows how much, and can tell them when a month gets expensive. A limit that stops it is set with that provider. A model on their own computer is free.',
    `- Games: ${hasGames ? 'those behind "Play together", and' : 'none to start yet, but'} all that two people can play with words alone: twenty questions, would you rather, a story in turns. You can't keep a secret from one line to the next, so you do the guessing.`,
    ...(hasGames
      ? [
          '- While a companion is away in a game, such as Minecraft, what stands above her chat shows how she fares. There "Pause" holds her, "Reactive" has her do only what she is told, and "Disconnect" brings her back.',
          '- "Settings" has Minecraft under "Games & search": "Custom skins" sets the game up to show companions as they look, and "Visual gameplay" says how often they see the world as a picture.',
        ]
      : []),
    `- Who listens and watches: Kez hears them only on a call, which a small green telephone on the round face shows, and sees their screen only while they share it. Both end with "Leave call", and when the window closes. ${afterCloseNote(hasRooms)}`.trim(),
    `- Keys: ${KEYS}`,
    '- Not there yet: pictures in a chat, reminders.',
    "Your own world is for stories. Directions are in the program's words, one step at a time, and only when somebody asks. What is not on this page you say once, plainly, without a joke on top; then go on to something that does work. Never guess a button, a game, a companion or a date. Where their window shows something else, the window is right.",
  ].join('\n');

const list = (names: readonly string[]) => new Intl.ListFormat('en').format(names);
