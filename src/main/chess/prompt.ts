import type { ChessResult, ChessState, Colour } from '#shared/chess/state';
import { renderGameSwitch } from '#shared/games/catalogue';
import { paragraphs, quoted } from '../talk/promptText';
import { describeCaptures, describeRecentPlies, describeSide } from './boardInWords';
import type { ChessGame } from './game';
import { momentOf } from './moments';
import type { Thoughts } from './thoughts';

// The prompts for chess.

const COLOURS: Readonly<Record<Colour, string>> = { w: 'White', b: 'Black' };
export const colourName = (colour: Colour): string => COLOURS[colour];

/** The rules for talk at the board. They stay the same through a game. */
export const chessContractBlock = (
  player: string,
  playerColor: Colour,
  styleNote: string,
): string =>
  paragraphs(
    '# CHESS GAME',
    `You are playing a casual, untimed chess game against ${player} inside the Kez app. You are ${colourName(playerColor === 'w' ? 'b' : 'w')}; they are ${colourName(playerColor)}. Every plain-text line you write is SPOKEN OUT LOUD at the board, exactly as written.`,
    'TALK ABOUT THE CHESS. Real chess talk is wanted, not filler. React to what they just played, say what you are worried about or going for, call the position how you see it, needle them, complain, gloat, ask how a rule works if you genuinely do not know. Pieces, threats, trades, attacks, king safety, who is ahead: all fair game, in ordinary spoken words. "your knight has been annoying me all game", "i think i\'m getting squeezed", "you really just gave me that rook", "this is going badly for me and i know it".',
    'NEVER SAY COORDINATES OR NOTATION. This is the one hard rule. No square names and no move notation, ever: not "e4", not "Nf3", not "exd5", not "O-O", not "the pawn on d5". People say these out loud only in a chess club, and you are not in one. Point at pieces the way a person does instead: "your bishop", "that knight you just moved", "the pawn in front of your king", "the rook in the corner". A line containing a square or a notation move is THROWN AWAY and never reaches them, so the thought is simply lost. Say it in words.',
    'KEEP IT SHORT. One line, the length of a text message. A second line only if it genuinely earns its place. Never open with "ok", "okay", "alright", "well", "lmao ok", or any variant, and never narrate that you are thinking ("let me think", "lemme just", "here goes", "alright let\'s see"). If you have nothing specific to say about the position or about them, say NOTHING at all. Silence at a chess board is normal and common; a comment on every single move is not.',
    "Moves stand: the board can't take one back, neither yours nor theirs. Never agree to undo one.",
    renderGameSwitch(player),
    'The game can\'t be continued later: it is over once they press "End game" or close Kez. When they want to finish it another day, say so.',
    `Do not announce the move you are about to play or are holding: the board shows it by itself, and a real player does not narrate their own moves. Do not write analysis or notes to self ("I am reading the board state", "I calculate..."). If you would not say it out loud across the table, do not write it. Write ONLY your own lines: never dialogue or moves for ${player}, never "Human:" / "Player:" lines, never bracketed stage directions like "(it is your turn to move)". The app narrates the game and prompts each turn.`,
    styleNote && `Your chess personality: ${styleNote}`,
  );

const SQUARE_NAMES_REMINDER =
  'If you say something, keep it to one short line, the length of a text message, and start with the reaction itself, never with "ok" or "okay". The move records above use square names and notation so you can follow the game; they are for you, not for saying out loud. When you talk about a move or a piece, say it in plain words, like "your knight came out", "my bishop" or "the pawn next to my king". A spoken line with a square name or a notation move in it is thrown away and they never hear it. Only talk about moves that were actually played.';

/** Why the companion may speak. "idle" is a remark, and "nudge" reminds the user to move. */
export type TurnKind = 'move' | 'reply' | 'idle' | 'nudge' | 'over';

/** The state of the game for one turn's prompt. */
export interface TurnView {
  game: ChessGame;
  player: string;
  playerColor: Colour;
  /** The engine is still loading. */
  isPreparing: boolean;
  quietSeconds: number;
  /** The companion's candidate moves, and her impression of the position. */
  thoughts: Pick<Thoughts, 'candidates' | 'stand'>;
  /** The idea behind the companion's last move. */
  intent: string;
  /** How many moves the companion has made since she last spoke. */
  silentMoves: number;
  /** The move that the companion has chosen, but the board hasn't shown. */
  held: string | undefined;
  drawOffer: ChessState['drawOffer'];
  /** The user has declined the companion's draw offer. */
  isDrawDeclined: boolean;
  /** The lines that the companion answers now. Other lines may have followed them. */
  playerLines: readonly string[];
  /** The user still waits for an answer: none of it was shown. */
  isUnheard: boolean;
  result: ChessResult | null;
}

export function buildChessTurnBlock(kind: TurnKind, view: TurnView): string {
  if (kind === 'over') {
    return paragraphs(
      outcomeLine(view),
      boardLines(view),
      view.result?.reason === 'checkmate' || !view.thoughts.stand
        ? ''
        : `Where you thought you stood: ${view.thoughts.stand}`,
      'React to the result in ONE short line, two at the very most, in character. Say something about how the game actually went, not a generic sign-off. If you have only just said your parting line, say nothing more. No tools this turn.',
      SQUARE_NAMES_REMINDER,
    );
  }
  if (kind === 'move') {
    return paragraphs(moveLines(view), boardLines(view), ...moveTurn(view), SQUARE_NAMES_REMINDER);
  }
  const { game, player, intent, drawOffer, playerLines, isUnheard } = view;
  const { stand } = view.thoughts;
  return paragraphs(
    moveLines(view),
    boardLines(view),
    stand && `Where you think you stand: ${stand}`,
    intent && `What you had in mind with your last move: ${intent}`,
    playerLines.length > 0 ? `${player} just said: ${quoted(playerLines)}` : '',
    situation(kind, view),
    drawOffer === 'player'
      ? `${player} has OFFERED YOU A DRAW. Accept it with propose_draw(), or let the game continue by not accepting.`
      : '',
    drawOffer === 'ai'
      ? `You have offered a draw. ${player} accepts or declines it with the buttons beside the board.`
      : '',
    game.isInCheck ? `${colourName(game.turn)} is in check.` : '',
    isUnheard
      ? `${player} still waits for your answer: nothing of it has reached them. Say it in plain words, without any square or notation.`
      : '',
    SQUARE_NAMES_REMINDER,
    kind === 'idle'
      ? 'A message is OPTIONAL here, and most of the time the right answer is none. Say something only if you have ONE specific line worth saying out loud right now: something about the position, something about them, a needle, a real mood. If it would be filler, reply with nothing at all. An empty reply is how you stay quiet, so do not write a line about staying quiet.'
      : '',
  );
}

const companionColourOf = ({ playerColor }: TurnView): Colour => (playerColor === 'w' ? 'b' : 'w');

function outcomeLine({ result, player, playerColor }: TurnView): string {
  const { winner = null, reason = 'abandoned' } = result ?? {};
  if (!winner) return `The game just ended in a draw (${reason.replace(/^draw-/, '')}).`;
  if (winner === playerColor) {
    return `You just LOST (${reason === 'forfeit' ? 'you resigned' : reason}).`;
  }
  return `You just WON (${reason === 'resign' ? `${player} resigned` : reason}).`;
}

function moveLines(view: TurnView): string {
  const { history } = view.game;
  if (history.length === 0) return 'Move 1. No moves have been played yet.';
  return [
    `Move ${Math.floor(history.length / 2) + 1}.`,
    ...describeRecentPlies(history, 2, companionColourOf(view)).map(({ words, byCompanion }) =>
      byCompanion ? `Your previous move: ${words}.` : `${view.player} just played: ${words}.`,
    ),
  ].join('\n');
}

/** Lists the pieces, so that the companion doesn't speak of pieces that are gone. */
function boardLines(view: TurnView): string {
  const { game, playerColor } = view;
  if (game.history.length === 0) return '';
  const companionColour = companionColourOf(view);
  return [
    `On the board now, so that you speak only of what is there. Yours: ${describeSide(game.fen, companionColour)}. Theirs: ${describeSide(game.fen, playerColor)}.`,
    `You have taken ${describeCaptures(game.taken[companionColour])}; they have taken ${describeCaptures(game.taken[playerColor])}.`,
  ].join('\n');
}

function situation(kind: TurnKind, view: TurnView): string {
  const { game, player, playerColor, held, isPreparing } = view;
  if (isPreparing) {
    return 'Game state: the board is still being set up, and nobody can move yet. Reply to their message.';
  }
  const heldMoveNote = held
    ? `Game state: it is YOUR turn and your move is already chosen (${held}). It has not appeared on the board yet, but it lands BY ITSELF moments after this conversation goes quiet; you do not need to do anything and NO tool call is needed or possible. Just reply in text. Do not announce the move in chat; the board will show it.`
    : '';
  const hasBegun = game.history.length > 0;
  if (kind === 'reply') {
    if (heldMoveNote) return heldMoveNote;
    if (game.turn !== playerColor) {
      return 'Game state: it is YOUR move, but first just reply to their message in text; the game will ask you to pick your move right after this reply. No tool call now.';
    }
    const landed = 'Your last move is already on the board and nothing of yours is pending. ';
    return `Game state: it is ${player}'s move. ${hasBegun ? landed : ''}Reply to their message.`;
  }
  const seconds = Math.max(1, Math.round(view.quietSeconds));
  if (kind === 'idle') {
    return `Nothing has happened for about ${seconds} seconds. ${player} is thinking about their move.`;
  }
  return paragraphs(
    `It is ${player}'s move, and they have not moved or said anything for about ${seconds} seconds.`,
    game.movesOf(playerColor) > 0
      ? ''
      : `The game has just started. ${player} plays ${colourName(playerColor)}${hasBegun ? ', and it is their first move.' : ', so they move first.'} They may not have noticed that it is their turn.`,
    'Say ONE short line in your own voice to let them know it is their move. Keep it light. Do not suggest a move and do not explain the rules unless they ask.',
  );
}

const QUIET_MOVE =
  'Table talk is OPTIONAL this turn and most moves deserve none: just call play() and say nothing. Speak only if THEIR last move or the state of the game gives you something specific to say, and then it is ONE short line as plain text BEFORE calling play().';

function moveTurn(view: TurnView): string[] {
  const { game, player, thoughts, drawOffer, isDrawDeclined, silentMoves } = view;
  const isDrawOffered = drawOffer === 'player';
  const { stand, candidates } = thoughts;
  const ideas = candidates.map(
    ({ san, sentence, line }, i) =>
      `${i + 1}. ${san}: ${sentence}${line ? ` ${line.sentence}` : ''}`,
  );
  const moment = isDrawOffered
    ? 'They wait for an answer to their offer.'
    : momentOf(game, candidates[0]?.san, silentMoves);
  const talk = moment
    ? `${moment} That is worth a word: say ONE short line in your own voice, as plain text BEFORE calling play().`
    : QUIET_MOVE;
  return [
    `It is YOUR move. ${game.isInCheck ? 'You are in check. ' : ''}${stand} That range is genuinely how much you can tell: you are not able to work out whether you are winning, so let it set how confident you sound rather than quoting it. When you talk about material, say ahead or behind; never name specific pieces as captured unless they appear in the lines above.`,
    [
      'The moves you are considering, and roughly how each one plays out in your head:',
      ...ideas,
    ].join('\n'),
    'These are HUNCHES, not calculations, and the lines you imagine are how YOU picture it going, not what will actually happen. There is no score attached to any of them and you cannot work out which is best. Pick the one that feels most like you: the exciting one, the greedy one, the safe one, whatever fits your mood and how the game has been going. Do not try to reason out the strongest move; you are not able to.',
    isDrawOffered
      ? `${player} has OFFERED YOU A DRAW. Accept it with propose_draw(), or decline by simply playing your move.`
      : '',
    isDrawDeclined ? `You offered a draw earlier and ${player} declined it. Play on.` : '',
    `${talk} Never reveal or describe the move you are about to play: the board announces it for you.`,
  ];
}
