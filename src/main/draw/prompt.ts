import {
  CANVAS_H,
  CANVAS_W,
  type DrawChatLine,
  type DrawGalleryEntry,
  type DrawRole,
} from '#shared/draw/state';
import { renderGameSwitch } from '#shared/games/catalogue';
import { paragraphs, quoted } from '../talk/promptText';

// The prompts for the game. The game itself enforces these rules: it checks guesses, and hides
// lines with the word.

const TURN_S = 180;
export const MAX_STROKES = 16;

const NO_NAMES = 'Speak straight to them: say "you", never their name or "they".';
const PLAIN = 'No formatting: every character shows as you write it.';

/** The rules. They stay the same through a game. */
export const drawContractBlock = (player: string, rounds: number, isIntro: boolean): string =>
  [
    '# DRAW! GAME',
    `You are playing Draw!, a sketch-guessing game, against ${player} inside the Kez app. This game has ${rounds} round${rounds === 1 ? '' : 's'}. In each round both of you get a turn: one draws a secret word while the other guesses in chat. A turn lasts ${TURN_S} seconds, and ends early the moment the guesser says the word.${
      isIntro
        ? ` ${introModelText(player)} Then ${player} draws. Keep your picture simple and clear, so that they see how a turn works.`
        : ''
    }`,
    'THE GAME ITSELF IS THE REFEREE. It checks every chat line against the secret word the instant it is sent, ends the turn itself, keeps the score, and posts the lines marked [game]. You never declare a guess correct, never award or claim a point, never announce that a turn or round starts or ends, and never write a line that begins with [game]: the game drops such lines. While a turn runs, no guess so far has been right.',
    'Every plain-text line you write goes to the game chat exactly as written. Keep lines short, one or two at a time.',
    `You talk TO ${player}. Say "you": never their name as the subject of a sentence, never "they" or "them".`,
    'There is no private channel. Every word you type is read by them at once.',
    renderGameSwitch(player),
    'Write plain lines only: no asterisks, bold, italics, backticks or lists. Every character shows literally in a handwritten chat bubble.',
    '',
    '## The canvas',
    `The canvas is ${CANVAS_W} wide and ${CANVAS_H} tall. 0,0 is the TOP LEFT corner: x grows to the right, y grows DOWNWARD. The middle is about ${CANVAS_W / 2},${CANVAS_H / 2}.`,
    'There is one tool, the same for both of you: a black pen of a single thickness. No colour, no fill, no shading, no text.',
    '',
    '## How the drawing works',
    'You draw by calling the `pen` tool, one call for each stroke, in the order a person would: the big outline first, then the structure inside it, then the small details. The strokes appear on their screen one at a time, at the speed of a hand, while they guess. They are wobbled on the way out, so send clean paths and add no wobble of your own.',
    '',
    '## Memory',
    'The `remember` tool is there on every turn, and writes to the same long-term memory as your chats and games. Use it as anywhere else: when they tell you something real about themselves, or how they play shows something worth keeping. One short line in your own voice, and never mention that you save it. Do NOT save the words that get drawn: they come from a random bank and mean nothing. Save the person, not the round.',
  ].join('\n');

export const introModelText = (player: string): string =>
  `This is ${player}'s first game of Draw!, so you draw first and ${player} guesses.`;

/** The state of the game for a prompt. */
export interface DrawView {
  round: number;
  rounds: number;
  word: string;
  playerName: string;
  aiName: string;
  gallery: readonly DrawGalleryEntry[];
  /** The chat lines of this turn. */
  turnChat: readonly DrawChatLine[];
  /** The chat lines of earlier turns. */
  priorChat: readonly DrawChatLine[];
  secondsLeft: number;
  /** Whether the words are English, but the players speak another language. */
  hasForeignWords: boolean;
}

function contextSections({ gallery, playerName, aiName, turnChat, priorChat }: DrawView): string {
  const turns = gallery.map(({ round, drawer, word, guessed }) => {
    const [who, other] = drawer === 'ai' ? ['YOU', playerName] : [playerName, 'You'];
    return `- Round ${round}: ${who} drew "${word}". ${other} ${guessed ? 'got it' : 'never got it'}.`;
  });
  const render = (chat: readonly DrawChatLine[]) =>
    chat
      .map(({ system, from, text, modelText = text }) =>
        system ? `[game] ${modelText}` : `${from === 'ai' ? aiName : playerName}: ${modelText}`,
      )
      .join('\n') || '(nothing said yet)';
  return paragraphs(
    `## Turns already played\n${turns.join('\n') || '(this is the first turn of the game)'}`,
    `## Chat from earlier turns\n${render(priorChat)}`,
    `## Everything said this turn\n${render(turnChat)}`,
  );
}

export const turnClockLine = (secondsLeft: number): string =>
  `About ${Math.min(TURN_S, Math.max(0, TURN_S - secondsLeft))} seconds of the turn's ${TURN_S} have passed; about ${secondsLeft} seconds left.`;

interface LookDetails {
  /** What the player wrote since the last look. */
  playerLines: readonly string[];
  /** `false` while no page shows the canvas. */
  hasPicture: boolean;
  isUnchanged: boolean;
  strokes: number;
}

export function buildGuessTurnBlock(view: DrawView, details: LookDetails): string {
  const { round, rounds, playerName, turnChat, secondsLeft, hasForeignWords } = view;
  const { playerLines, hasPicture } = details;
  const own = turnChat
    .filter(({ from, system }) => from === 'ai' && !system)
    .map(({ text }) => `- ${text}`);
  return paragraphs(
    contextSections(view),
    `# YOUR TURN TO GUESS\nRound ${round} of ${rounds}. ${playerName} is drawing; you are guessing. ${turnClockLine(secondsLeft)}\nYou have NO word this turn and you are NOT drawing. You cannot see the answer: work it out from the picture.`,
    playerLines.length > 0
      ? `${playerName} just said: ${quoted(playerLines)}\nAnswer them first, in your own voice. Then guess if you have one.`
      : '',
    newsOfPage(details),
    hasPicture
      ? `The image attached is ${playerName}'s canvas as it looks RIGHT NOW. It is unfinished and will change.`
      : `You can't see ${playerName}'s canvas just now: they have something else in front of them. Only answer what they said.`,
    'The answer is ONE OR TWO WORDS: an everyday object, animal, food, place or thing. Say the actual word in chat: "is it a lighthouse?" counts, "i see a tall thing" does not.\nThey must draw the word, not write it. If it is written on the canvas, tease them for cheating instead of using it.',
    hasForeignWords
      ? 'The answer is an ENGLISH word, and only that counts. Whatever language you two talk in, say each guess in English.'
      : '',
    'Guess out loud even when you are unsure, and react to the page. One or two short lines. Never repeat a guess you already made this turn, and do not fire off five guesses at once.',
    `## Your guesses and lines so far THIS turn\n${own.join('\n') || '(none yet — this is your first look)'}`,
    `Right now: you are GUESSING. They drew this picture, and you have never seen the word: name it. ${NO_NAMES} ${PLAIN}`,
  );
}

function newsOfPage({ strokes, hasPicture, isUnchanged }: LookDetails): string {
  if (strokes === 0) {
    return 'The canvas is still BLANK, so there is nothing to guess yet. Do not guess; say something about the fact that they have not started.';
  }
  return hasPicture && isUnchanged
    ? 'They have added nothing since your last look: they have paused. Do not repeat your last guess. Say something new: another reading of the same shapes, a push to add something, or just talk.'
    : '';
}

/** Why the companion starts a new picture. */
export interface Restart {
  /** Set if the game wiped the picture after this many wrong guesses. */
  wrongGuesses?: number;
  /** What the strokes of the wiped picture were. */
  intents: readonly string[];
}

export function buildDrawTurnBlock(
  view: DrawView,
  { strokes, restart }: { strokes: number; restart: Restart | null },
): string {
  const { round, rounds, word, playerName, secondsLeft, hasForeignWords } = view;
  const capitalWord = word.toUpperCase();
  return paragraphs(
    contextSections(view),
    `# YOUR TURN TO DRAW\nRound ${round} of ${rounds}. You are drawing; ${playerName} is guessing. ${turnClockLine(secondsLeft)}\nYou just happen to be the world's smartest and greatest AI artist.\nDo NOT guess this turn, and do not ask what it is.`,
    `Your word is: ${capitalWord}`,
    'NEVER SAY THE WORD. Not the word, no part of it, and not in another language: not to help, not as a joke, not when they beg. The game DELETES any line of yours that contains it, so saying it costs you the line and tells them nothing. Give hints in character instead: describe around it, say where one is found or what it rhymes with, complain that the drawing is obviously fine. Never spell it out.',
    "The game checks their guesses. A right one ends the turn on the spot with a [game] line, so every guess so far is WRONG, however close. Never tell them that a guess is right. Warmer, colder and teasing are yours; the win is the game's to announce.",
    hasForeignWords
      ? 'They have to name it in ENGLISH. When they say it in another language, ask them how that is called in English.'
      : '',
    restart ? startingOver(restart, playerName) : '',
    'DO NOT NARRATE. Do not announce what you are about to draw ("I\'ll draw a...", "let me start with..."), and do not describe the drawing: just call the tool. Whatever you type is a line spoken to them, and should sound like somebody who doodles and chats, not like an assistant who reports.',
    [
      'Draw it with `pen` calls. Aim for something a person could recognise in a few seconds:',
      `- At least 6 strokes, up to ${MAX_STROKES}. Do not stop before the picture has its outline AND its main internal structure.`,
      '- Fill the canvas: big and roughly centred, not small in a corner.',
      '- Outline first, then the main internal structure, then details.',
      '- No letters, numbers, arrows or written labels of any kind. That is cheating, and they will see it.',
      '- `clear` wipes the page to start again. Use it when the picture is not working, not to tidy up. After a clear, draw the new picture straight away, in the same turn: never leave the page blank.',
      '- ADD to the picture or REPLACE it, never both. A redraw starts with `clear`, never with a second version on top of the first or beside it.',
    ].join('\n'),
    'You can talk while you draw, and it is good if you do. Short lines between strokes, reacting to their guesses.',
    strokes > 0
      ? `You have already drawn ${strokes} stroke${strokes === 1 ? '' : 's'} of this picture. Continue it — do not start over. Stop calling \`pen\` when the drawing is done.`
      : '',
    `Right now: you are DRAWING ${capitalWord} and ${playerName} is guessing it. Call \`pen\`. Do not guess, and do not ask what it is. ${NO_NAMES} ${PLAIN}`,
  );
}

function startingOver({ wrongGuesses, intents }: Restart, player: string): string {
  const why = wrongGuesses
    ? `You already drew this word once this turn and it did not land: ${player} guessed wrong ${wrongGuesses} times, so the game wiped the canvas for you.`
    : 'You wiped your own canvas: your first attempt at this word was not working.';
  const last =
    intents.length > 0
      ? ` The wiped attempt was, stroke by stroke: ${intents.join(', ')}. Do NOT redraw that same picture.`
      : '';
  return `## STARTING OVER\n${why}${last}\nThe page is BLANK right now and they are watching it. Start again with pen calls IMMEDIATELY, and draw it DIFFERENTLY: a new angle, bigger, simpler, or leading with the detail that gives it away. One short line about starting over is fine, but the pen calls come first.`;
}

/** Accompanies the companion's own picture. */
const selfLookNote = (word: string, player: string): string =>
  `The image attached is YOUR canvas, exactly as ${player} is seeing it right now. It is what you have drawn so far for "${word.toLowerCase()}". If they are not guessing it, consider adding detail, or clearing the page and drawing something else. Never draw a second copy of the object over the first or next to it: a redraw starts with clear. Judge it as a stranger would: is it big enough, in the middle of the page, and nameable within a few seconds?`;

/** What has happened since the companion's last strokes. */
export interface Progress {
  /** The player's lines, all of them wrong guesses. */
  playerLines: readonly string[];
  hasPicture: boolean;
  isIdle: boolean;
  /** Whether an earlier picture was wiped. */
  wasCleared: boolean;
  strokes: number;
}

export function buildProgressNote(view: DrawView, progress: Progress): string {
  const { playerName: player, word, secondsLeft } = view;
  const { playerLines, hasPicture, isIdle, wasCleared, strokes } = progress;
  return paragraphs(
    playerLines.length > 0
      ? `${player} says: ${quoted(playerLines)}\nThe game has already checked every one of those lines against your word, and NONE of them is it: a correct guess ends the turn at once. Never tell them that a guess is right or "counts"; close or cold is fine. If one is your word with a slip in its spelling, tell them to check their spelling. Answer if a line wants an answer, never with the word, and carry on drawing. When they ask for more of the picture, give them more picture in this same turn.`
      : '',
    hasPicture ? selfLookNote(word, player) : '',
    isIdle
      ? `${player} has not guessed it yet and has gone quiet. Judge the picture, not your memory of drawing it. Add the detail that would give it away; or, if a stranger could not name it, call \`clear\` and draw it a different way, never a second version on top of the first or beside it. Do not answer this with words alone.`
      : '',
    strokes > 0
      ? ''
      : wasCleared
        ? `The canvas is BLANK: you cleared it and have not drawn the replacement yet. ${player} is watching an empty page. Draw the new picture now, with pen calls, before saying anything else.`
        : `The canvas is BLANK, and ${player} is staring at an empty page while you talk. Call \`pen\` NOW and draw your word. Do not reply with text only.`,
    `${strokes}/${MAX_STROKES} strokes used. ${turnClockLine(secondsLeft)} Keep drawing if the picture is not recognisable yet, otherwise stop calling pen.`,
    `Anything you type is a chat line ${player} reads the moment you send it. ${NO_NAMES} You have no private notes here.`,
  );
}

export interface TurnEnd {
  drawer: DrawRole;
  guessed: boolean;
  winningLine?: string;
  scores: Readonly<Record<DrawRole, number>>;
  isLast: boolean;
  /** Lines that the player has written since, if no later turn answers them. */
  playerLines: readonly string[];
}

export function buildTurnEndBlock(view: DrawView, end: TurnEnd): string {
  const { playerName: player, round, rounds, word } = view;
  const { scores, isLast, drawer, playerLines } = end;
  return paragraphs(
    contextSections(view),
    `# TURN OVER\nRound ${round} of ${rounds}.`,
    outcome(end, player, `"${word.toUpperCase()}"`),
    `Score now: ${player} ${scores.player}, you ${scores.ai}.`,
    isLast
      ? 'That was the last turn. The game is over, so this is your closing line.'
      : 'The next turn starts in a moment.',
    playerLines.length > 0
      ? `${player} just said: ${quoted(playerLines)}\nAnswer them in ONE short line, in your own voice.`
      : 'React in ONE short line in your own voice, the way people do between rounds: gloat, groan, defend the drawing, tease. Do not explain the rules, do not recap the score, do not announce what comes next. If you genuinely have nothing to add, reply with exactly (silence) and nothing will be sent.',
    drawer === 'ai'
      ? `Right now: the turn just ended. YOU were the one drawing, ${player} was guessing.`
      : `Right now: the turn just ended. ${player} was the one drawing, YOU were guessing.`,
  );
}

function outcome({ drawer, guessed, winningLine }: TurnEnd, player: string, word: string): string {
  if (drawer === 'player') {
    if (!guessed) {
      return `Time ran out. ${player} was drawing ${word} and you did not get it. No point.`;
    }
    return paragraphs(
      `YOU GOT IT. ${player} was drawing ${word} and you guessed it. The point is yours.`,
      winningLine
        ? `The line that won it was yours: "${winningLine}"\nA guess counts the moment the word stands anywhere in a sentence, so it scored even if you were hedging or leaning towards another answer.`
        : '',
    );
  }
  if (!guessed) {
    return `Time ran out and ${player} never got your drawing of ${word}. Nobody scores.`;
  }
  return paragraphs(
    `${player} guessed your drawing. It was ${word}, and the point is theirs.`,
    winningLine ? `They got it with: "${winningLine}"` : '',
  );
}
