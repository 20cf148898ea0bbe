import type { Colour } from '#shared/chess/state';
import { clamp } from '#shared/numbers';
import type { Arrow, BoardView, Marks } from './BoardView';
import styles from './FlatBoard.module.css';
import { GLYPHS } from './glyphs';
import pieceStyles from './Piece.module.css';
import {
  colourOf,
  isDark,
  type PieceCode,
  type Placed,
  placeOf,
  squareAt,
  typeOf,
} from './squares';

/** The size of a glyph's grid. */
const SQUARE = 45;
/** The width of the wooden frame. */
const RIM = 0.6 * SQUARE;
/**
 * The board on its table from above. The picture is 26 × 16 squares, with the board in the middle.
 */
const TABLE = {
  href: './img/games/chess-table.webp',
  x: -9 * SQUARE,
  y: -4 * SQUARE,
  width: 26 * SQUARE,
  height: 16 * SQUARE,
};

type Attributes = Record<string, string | number>;

function draw<Name extends keyof SVGElementTagNameMap>(
  name: Name,
  attributes: Attributes = {},
  ...children: Node[]
): SVGElementTagNameMap[Name] {
  const element = document.createElementNS('http://www.w3.org/2000/svg', name);
  for (const [key, value] of Object.entries(attributes)) element.setAttribute(key, String(value));
  element.append(...children);
  return element;
}

interface DrawnPiece {
  code: PieceCode;
  drawing: SVGGElement;
}

/** A flat board for computers without a graphics card. */
export class FlatBoard implements BoardView {
  private readonly labels = draw('g', { class: styles.labels ?? '' });
  private readonly marks = draw('g');
  private readonly figures = draw('g');
  private readonly drawn = draw('g', { class: styles.drawn ?? '' });
  private readonly svg: SVGSVGElement;
  private readonly pieces = new Map<string, DrawnPiece>();
  private near: Colour = 'w';
  private redraws: (() => void)[] = [];
  private held: { square: string; piece: DrawnPiece; under: string | null } | null = null;

  constructor(place: HTMLElement) {
    const side = 8 * SQUARE + 2 * RIM;
    this.svg = draw(
      'svg',
      { class: styles.board ?? '', viewBox: `${-RIM} ${-RIM} ${side} ${side}` },
      draw('image', { ...TABLE, class: styles.table ?? '' }),
      this.labels,
      this.marks,
      this.figures,
      this.drawn,
    );
    this.drawLabels();
    place.append(this.svg);
  }

  setNear(colour: Colour): void {
    if (colour === this.near) return;
    this.near = colour;
    this.drawLabels();
    for (const [square, piece] of this.pieces) this.put(piece, square);
    for (const redraw of this.redraws) redraw();
  }

  setPieces(placed: readonly Placed[]): void {
    const added = placed.filter(({ square, code }) => this.pieces.get(square)?.code !== code);
    const removed = [...this.pieces].filter(
      ([square, { code }]) => !placed.some((it) => it.square === square && it.code === code),
    );
    const reusable = removed.map(([square, piece]) => {
      this.pieces.delete(square);
      return piece;
    });
    for (const { square, code } of added) {
      const moved = reusable.findIndex((piece) => piece.code === code);
      const piece = reusable.splice(moved, moved < 0 ? 0 : 1)[0] ?? this.build(code);
      this.put(piece, square);
      this.pieces.set(square, piece);
    }
    for (const { drawing } of reusable) drawing.remove();
  }

  setMarks(marks: Marks): void {
    const { selected, lastMove, check, hover, cursor, targets } = marks;
    this.marks.replaceChildren();
    const addMark = (square: string | null, kind: string) => {
      if (!square) return;
      const { x, y } = this.pointOf(square);
      const size = { x, y, width: SQUARE, height: SQUARE };
      this.marks.append(draw('rect', { ...size, class: styles[kind] ?? '' }));
    };
    addMark(lastMove?.from ?? null, 'lastMove');
    addMark(lastMove?.to ?? null, 'lastMove');
    addMark(selected, 'selected');
    addMark(check, 'check');
    for (const { to, capture } of targets)
      this.ring(this.marks, to, capture ? 'capture' : 'target');
    addMark(hover, 'hover');
    addMark(cursor, 'cursor');
    this.redraws[0] = () => this.setMarks(marks);
  }

  setDrawn(arrows: readonly Arrow[], circles: readonly string[]): void {
    this.drawn.replaceChildren();
    for (const square of circles) this.ring(this.drawn, square, 'circle');
    for (const { from, to } of arrows) {
      if (from === to) continue;
      const [start, end] = [this.pointOf(from), this.pointOf(to)];
      const length = Math.hypot(end.x - start.x, end.y - start.y);
      const angle = (Math.atan2(end.y - start.y, end.x - start.x) * 180) / Math.PI;
      const middle = `translate(${start.x + SQUARE / 2} ${start.y + SQUARE / 2})`;
      const d = `M14 0H${length - 18}M${length - 18} -9L${length} 0L${length - 18} 9z`;
      this.drawn.append(draw('path', { d, transform: `${middle} rotate(${angle})` }));
    }
    this.redraws[1] = () => this.setDrawn(arrows, circles);
  }

  squareAtPointer(x: number, y: number): string | null {
    const point = this.pointUnder(x, y);
    return squareAt(Math.floor(point.x / SQUARE), Math.floor(point.y / SQUARE), this.near);
  }

  lift(square: string): void {
    const piece = this.pieces.get(square);
    if (piece) this.held = { square, piece, under: square };
  }

  drag(x: number, y: number): void {
    if (!this.held) return;
    const { drawing } = this.held.piece;
    const point = this.pointUnder(x, y);
    drawing.dataset.held = '';
    this.figures.append(drawing);
    const offsetOf = (length: number) => clamp(length, 0, 8 * SQUARE) - SQUARE / 2;
    drawing.style.transform = `translate(${offsetOf(point.x)}px, ${offsetOf(point.y)}px)`;
    this.held.under = this.squareAtPointer(x, y);
  }

  draggedSquare(): string | null {
    return this.held?.under ?? null;
  }

  release(goesHome: boolean): void {
    if (!this.held) return;
    const { piece, square } = this.held;
    this.held = null;
    delete piece.drawing.dataset.held;
    if (goesHome) this.put(piece, square);
  }

  dispose(): void {
    this.svg.remove();
  }

  private pointOf(square: string) {
    const { column, row } = placeOf(square, this.near);
    return { x: column * SQUARE, y: row * SQUARE };
  }

  private pointUnder(x: number, y: number): DOMPoint {
    return new DOMPoint(x, y).matrixTransform(this.svg.getScreenCTM()?.inverse());
  }

  private ring(into: SVGGElement, square: string, kind: string): void {
    const { x, y } = this.pointOf(square);
    const centre = { cx: x + SQUARE / 2, cy: y + SQUARE / 2 };
    const r = kind === 'target' ? 7 : 19;
    const ground = isDark(square) ? 'dark' : 'light';
    into.append(draw('circle', { ...centre, r, class: styles[kind] ?? '', 'data-ground': ground }));
  }

  private build(code: PieceCode): DrawnPiece {
    const { shape, lines } = GLYPHS[typeOf(code)];
    const paths = [draw('path', { d: shape }), draw('path', { d: lines })];
    if (colourOf(code) === 'b') paths.unshift(draw('path', { d: shape, class: styles.edge ?? '' }));
    const names = `${pieceStyles.piece} ${styles.piece}`;
    const drawing = draw('g', { class: names, 'data-side': colourOf(code) }, ...paths);
    this.figures.append(drawing);
    return { code, drawing };
  }

  private put({ drawing }: DrawnPiece, square: string): void {
    const { x, y } = this.pointOf(square);
    drawing.style.transform = `translate(${x}px, ${y}px)`;
  }

  private drawLabels(): void {
    const labels = Array.from({ length: 8 }, (_, i) => {
      const middle = (i + 0.5) * SQUARE;
      const file = draw('text', { x: middle, y: 8 * SQUARE + RIM / 2 });
      file.textContent = squareAt(i, 7, this.near)?.charAt(0) ?? '';
      const rank = draw('text', { x: -RIM / 2, y: middle });
      rank.textContent = squareAt(0, i, this.near)?.charAt(1) ?? '';
      return [file, rank];
    });
    this.labels.replaceChildren(...labels.flat());
  }
}
