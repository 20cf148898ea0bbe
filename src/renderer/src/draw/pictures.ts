/*
 * Composes square PNG pictures on a canvas outside the page and returns them as data URLs.
 * `composeGalleryPng` puts the drawings in two rows, one for each drawer, with a column per round,
 * while `composeCellPng` shows one drawing below a caption. Both start with `newSheet`, which
 * waits for the font, because the layout depends on measured text. Later painting covers earlier
 * painting, so markers come before their text. The helpers share one context: they restore its
 * transform and clip, but the font and alignment stay as last set.
 */
import {
  CANVAS_H,
  CANVAS_W,
  type DrawGalleryEntry,
  type DrawGameState,
  type DrawRole,
  type Point,
} from '#shared/draw/state';
import { uiLanguage } from '../i18n/lang';
import { paintStrokes } from './paper';
import { squiggleBlob, squiggleRectPolylines } from './squiggleLines';

// Creates pictures of a game to save and share.

const SIZE = 1200;
const PAD = 56;
const PEN = 4;
const TITLE_PX = 128;
const TITLE_DROP = 44;
const BODY_PX = 36;
const GAP = 18;
const ROW_LABEL_H = 52;
const WORD_H = 50;
const ROW_GAP = 26;
const INK = '#000';
const MARKER = '#ffe500';
/** The same font as on the screen. The Chinese handwriting font lacks Japanese characters. */
const handFont = () => {
  // Each character comes from the first font in the list that has it, so the order matters.
  const language = uiLanguage();
  const marks = language === 'ru' ? "'Caveat Marks', " : '';
  const asian = language === 'ja' ? "Klee, 'UD Digi Kyokasho NP-R'" : "'Long Cang'";
  return `${marks}'Architects Daughter', ${asian}, 'Comic Sans MS', cursive`;
};
/**
 * The lower limit of the content, which leaves room for the credit: 1200 - 56 - 57.6 = 1086.4.
 */
const FOOT = SIZE - PAD - BODY_PX * 1.6;

interface Size {
  w: number;
  h: number;
}

/** Returns the pictures of one drawer, each at the index of its round. */
export function byRound(
  gallery: readonly DrawGalleryEntry[],
  drawer: DrawRole,
  columns: number,
): (DrawGalleryEntry | undefined)[] {
  // Rounds count from 1. If a round has several entries, the last one wins, and a round without
  // one stays `undefined`, which keeps the later columns in place.
  return Array.from({ length: columns }, (_, i) =>
    gallery.findLast((entry) => entry.drawer === drawer && entry.round === i + 1),
  );
}

/** Returns the size of a picture in a grid of two rows. */
export function cellSize(rounds: number, bandW: number, bandH: number): Size {
  // With 3 rounds in a width of 1088, this is (1088 - 36) / 3 = 350.7.
  const byWidth = (bandW - (rounds - 1) * GAP) / rounds;
  // The height left for one picture, turned into a width. A band of 786.4 leaves (786.4 - 26 -
  // 204) / 2 = 278.2 for each row's picture.
  const byHeight = (((bandH - ROW_GAP - 2 * (ROW_LABEL_H + WORD_H)) / 2) * CANVAS_W) / CANVAS_H;
  // The tighter limit wins, but 60 is the minimum even where the grid then exceeds the band.
  const w = Math.max(60, Math.min(byWidth, byHeight));
  return { w, h: (w * CANVAS_H) / CANVAS_W };
}

interface Sheet {
  canvas: HTMLCanvasElement;
  context: CanvasRenderingContext2D;
}

/**
 * Returns `null` without a 2D context, which the callers turn into an empty string. If the font
 * fails to load, the next one in the list is used.
 */
async function newSheet(): Promise<Sheet | null> {
  const canvas = document.createElement('canvas');
  canvas.width = SIZE;
  canvas.height = SIZE;
  const context = canvas.getContext('2d');
  if (!context) return null;
  // Load the font first: the canvas would otherwise use another one.
  await document.fonts.load(`${BODY_PX}px ${handFont()}`, 'draw: рисунок.').catch(() => {});
  await document.fonts.ready;
  context.fillStyle = '#fff';
  context.fillRect(0, 0, SIZE, SIZE);
  return { canvas, context };
}

function write(context: CanvasRenderingContext2D, text: string, x: number, y: number): void {
  context.fillStyle = INK;
  context.fillText(text, x, y);
}

/**
 * The alignment decides whether the `x` given to `write` is the left edge, the middle or the right
 * edge of the text.
 */
function setFont(context: CanvasRenderingContext2D, px: number, align: CanvasTextAlign): void {
  context.font = `${px}px ${handFont()}`;
  context.textAlign = align;
}

function mark(context: CanvasRenderingContext2D, { x, y, w, h }: Point & Size, seed: string): void {
  context.save();
  // The blob is computed around a box at the origin, so the context moves instead of the points.
  context.translate(x, y);
  context.fillStyle = MARKER;
  context.fill(new Path2D(squiggleBlob(w, h, seed)));
  context.restore();
}

function frame(
  context: CanvasRenderingContext2D,
  { x, y, w, h }: Point & Size,
  seed: string,
  amp?: number,
): void {
  const scale = 1;
  const sides = squiggleRectPolylines(w, h, seed, amp);
  paintStrokes(
    context,
    sides.map((points) => ({ points })),
    { scale, x, y, lineWidth: PEN },
  );
}

function drawing(
  context: CanvasRenderingContext2D,
  { strokes }: DrawGalleryEntry,
  { x, y, w, h }: Point & Size,
): void {
  const scale = w / CANVAS_W;
  context.save();
  context.beginPath();
  context.rect(x, y, w, h);
  // Keeps strokes that leave the canvas area from running over the frame's surroundings. The clip
  // stays in force when `paintStrokes` sets its own transform.
  context.clip();
  // The transform also scales the line width. At a scale of 0.5, a width of 8 gives the same 4
  // pixels as the frame.
  paintStrokes(context, strokes, { scale, x, y, lineWidth: PEN / scale });
  context.restore();
}

/**
 * Changes the font and alignment, so text that relies on other settings must be written before.
 */
function credit(context: CanvasRenderingContext2D, site: string): void {
  setFont(context, BODY_PX, 'right');
  write(context, site, SIZE - PAD, SIZE - PAD);
}

interface Row extends Point {
  name: string;
  entries: readonly (DrawGalleryEntry | undefined)[];
  cell: Size;
}

/** Draws a row, and returns its lower edge. */
function drawRow(context: CanvasRenderingContext2D, { x, y, name, entries, cell }: Row): number {
  // Needed for each row, because the words of the row before leave the alignment centred.
  setFont(context, BODY_PX, 'left');
  write(context, name, x, y + BODY_PX);
  const top = y + ROW_LABEL_H;
  entries.forEach((entry, i) => {
    const box = { x: x + i * (cell.w + GAP), y: top, ...cell };
    frame(context, box, `export-${name}-${i}`);
    if (entry) drawing(context, entry, box);
    setFont(context, BODY_PX, 'center');
    const word = entry?.word.toLowerCase() ?? '-';
    write(context, word, box.x + cell.w / 2, top + cell.h + BODY_PX + 4);
  });
  return top + cell.h + WORD_H;
}

/** Returns all pictures of a game as one; empty if the canvas isn't available. */
export async function composeGalleryPng(game: DrawGameState, site: string): Promise<string> {
  const sheet = await newSheet();
  if (!sheet) return '';
  const { canvas, context } = sheet;
  const baseline = PAD + TITLE_DROP + TITLE_PX * 0.78;
  setFont(context, TITLE_PX, 'center');
  // The text is centred, so the marker extends 36 pixels beyond it on both sides.
  const width = context.measureText('draw!').width + 72;
  const title = { x: (SIZE - width) / 2, y: baseline - TITLE_PX * 0.74 };
  mark(context, { ...title, w: width, h: TITLE_PX * 1.02 }, 'tile-title-hl');
  write(context, 'draw!', SIZE / 2, baseline);

  // Prevents a division by zero in `cellSize` if the game has no rounds.
  const columns = Math.max(1, game.rounds);
  const top = PAD + TITLE_DROP + TITLE_PX + 72;
  const cell = cellSize(columns, SIZE - 2 * PAD, FOOT - top);
  const blockW = columns * cell.w + (columns - 1) * GAP;
  const blockH = 2 * (ROW_LABEL_H + cell.h + WORD_H) + ROW_GAP;
  const x = Math.max(PAD, (SIZE - blockW) / 2);
  // Puts 40% of the spare height above the block and the rest below. A block that is too tall
  // starts at `top`.
  const y = top + Math.max(0, FOOT - top - blockH) * 0.4;
  const rowOf = (drawer: DrawRole, name: string, y: number) =>
    drawRow(context, { x, y, name, entries: byRound(game.gallery, drawer, columns), cell });
  // This row must be drawn first, since its lower edge gives the position of the next.
  const below = rowOf('player', game.playerName.trim() || 'you', y);
  rowOf('ai', game.aiName, below + ROW_GAP);
  credit(context, site);
  return canvas.toDataURL('image/png');
}

/**
 * Returns one drawing with its caption. "{word}" in the caption stands for the word, and a comma
 * separates its two lines.
 */
export async function composeCellPng(
  entry: DrawGalleryEntry,
  caption: string,
  site: string,
): Promise<string> {
  const sheet = await newSheet();
  if (!sheet) return '';
  const { canvas, context } = sheet;
  const word = entry.word.toLowerCase();
  // "Look, a {word}!" gives "Look," and "a {word}!". Without a comma the pattern doesn't match,
  // and the whole caption becomes the second line.
  const [, first = '', second = caption] = /^(.*?[,，、])\s*(.*)$/s.exec(caption) ?? [];
  const [before = '', after = ''] = second.split('{word}');
  const widthOf = (text: string) => context.measureText(text).width;
  let size = 76;
  setFont(context, size, 'left');
  // Shrinks the text until both lines fit into 1088 pixels, but stops at 40. The font must be set
  // again in each step, because `widthOf` measures with the current one.
  while (size > 40 && Math.max(widthOf(first), widthOf(before + word + after)) > SIZE - 2 * PAD) {
    size -= 2;
    setFont(context, size, 'left');
  }

  const bandTop = PAD + 30 + size * (0.78 + 1.35 + 0.5) + 40;
  const w = Math.min((SIZE - 2 * PAD) * 0.78, ((FOOT - bandTop) * CANVAS_W) / CANVAS_H);
  const h = (w * CANVAS_H) / CANVAS_W;
  const y = bandTop + Math.max(0, FOOT - bandTop - h) * 0.45;
  const box = { x: (SIZE - w) / 2, y, w, h };
  // Centres the two lines in the space above the picture. They take 2.35 times the font size, and
  // the first baseline lies 0.78 of it below their top.
  const baseline = (y - size * 2.35) / 2 + size * 0.78;
  const below = baseline + size * 1.35;
  // The second line is written in three pieces from a common start, so that the marker can be
  // placed exactly behind the word.
  const start = (SIZE - widthOf(before + word + after)) / 2;
  const wordX = start + widthOf(before);
  const { drawer, round } = entry;
  mark(
    context,
    { x: wordX - 12, y: below - size * 0.74, w: widthOf(word) + 24, h: size * 1.05 },
    `cell-cap-hl-${drawer}-${round}`,
  );
  write(context, first, (SIZE - widthOf(first)) / 2, baseline);
  write(context, before, start, below);
  write(context, word, wordX, below);
  write(context, after, wordX + widthOf(word), below);
  frame(context, box, `cell-pop-${drawer}-${round}`, 7);
  drawing(context, entry, box);
  credit(context, site);
  return canvas.toDataURL('image/png');
}
