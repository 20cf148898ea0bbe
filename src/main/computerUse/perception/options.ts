/*
 * Lists what can be done on a screen, each entry with a label to choose it by and, except for
 * typing, a ready action. clickOptions merges accessibility elements with recognised texts, using
 * the visibility check that shownIn makes, and generalOptions adds keys, scrolling, waiting and
 * ending. Boxes stay in global coordinates until pixelAt converts a point for an action. Neither
 * list is numbered here, so the caller can still cut and join them.
 */
import type { Rect } from '#shared/entrance/rect';
import { clamp } from '#shared/numbers';
import { inside, type Point } from '../../kezlink/host/geometry';
import type { ActAction } from '../actions';
import { type FrameGeometry, globalToImage } from '../frame';
import type { AxNode, OcrBox } from '../helper/protocol';
import { axLabel, childrenOf, clean, isEditable, isPassword, quote, ROLE_WORDS } from './elements';

export interface Option {
  index: number;
  kind: 'ax' | 'ocr' | 'type' | 'key' | 'scroll' | 'wait' | 'done' | 'give_up';
  label: string;
  /** Missing for "type": the text isn't known yet. */
  action?: ActAction;
  role?: string;
}
type Unnumbered = Omit<Option, 'index'>;

const MIN_OCR_CONFIDENCE = 0.4;
const MIN_FRAME_PX = 4;
/** Options with the same label that are closer than this count as one. */
const SAME_PX = 8;
const SCROLL_NOTCHES = 5;

const center = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

/** Returns a check whether something is visible in the picture of the shared window. */
export const shownIn =
  (target: Rect, frame: FrameGeometry) =>
  (box: Rect): boolean =>
    box.w >= MIN_FRAME_PX &&
    box.h >= MIN_FRAME_PX &&
    inside(center(box), target) &&
    inside(center(box), frame.rect);

/**
 * The limit itself is enough: a confidence of 0.4 counts, 0.39 doesn't.
 */
const isReadable = ({ confidence, text }: OcrBox) =>
  confidence >= MIN_OCR_CONFIDENCE && clean(text) !== '';

/** Returns the reliably recognised texts, in reading order. */
export const readableTexts = (boxes: readonly OcrBox[]): OcrBox[] =>
  boxes.filter(isReadable).sort((a, b) => a.y - b.y || a.x - b.x);

interface Candidate extends Unnumbered {
  box: Rect;
}

/** Returns everything that can be clicked, from top to bottom. */
export function clickOptions(
  nodes: readonly AxNode[],
  texts: readonly OcrBox[],
  isShown: (box: Rect) => boolean,
  frame: FrameGeometry,
): Unnumbered[] {
  const children = childrenOf(nodes);
  const elements: Candidate[] = [];
  for (const [i, node] of nodes.entries()) {
    const { role = '', frame: box, enabled } = node;
    const word = ROLE_WORDS[role];
    // Password fields are skipped although their role is in the table. An element that doesn't
    // report whether it is enabled counts as enabled.
    if (!word || !box || isPassword(node) || enabled === false || !isShown(box)) continue;
    const name = nameOf(node, axLabel(nodes, i, children));
    if (name === undefined) continue;
    elements.push({
      kind: 'ax',
      label: ['click', word, name].filter(Boolean).join(' '),
      role,
      box,
    });
  }
  // Needs the finished list of elements: a text whose center lies in one of them is dropped,
  // because the element already offers a click there.
  const words = texts
    .filter((box) => isReadable(box) && isShown(box))
    .filter((box) => !elements.some((element) => inside(center(box), element.box)))
    .map((box): Candidate => ({ kind: 'ocr', label: `click the text ${quote(box.text)}`, box }));

  // Goes by the center's height, then by the left edge. A box at y 104 with height 10 (center 109)
  // comes before one at y 100 with height 20 (center 110).
  const sorted = [...elements, ...words].sort((a, b) => {
    const [one, other] = [center(a.box), center(b.box)];
    return one.y - other.y || a.box.x - b.box.x;
  });
  const kept: Candidate[] = [];
  for (const candidate of sorted) {
    // Compares with the kept ones only. Of three equal labels at y 0, 5 and 10, the second is
    // dropped as too close to the first, but the third stays, since it is 10 away from the first.
    if (!kept.some((other) => isSame(other, candidate))) kept.push(candidate);
  }
  return kept.map(({ box, ...option }) => ({
    ...option,
    action: { name: 'click', input: { ...pixelAt(center(box), frame), button: 'left' } },
  }));
}

/** Returns what identifies an element, or `undefined` if it isn't worth a click. */
function nameOf(node: AxNode, label: string): string | undefined {
  if (label) return quote(label);
  // Without a label, a row or cell is left out even if it has a placeholder.
  if (node.role === 'AXRow' || node.role === 'AXCell') return undefined;
  const placeholder = clean(node.placeholder);
  if (placeholder) return `with placeholder ${quote(placeholder)}`;
  // An empty name differs from `undefined`: a nameless field stays in the list, as plain "click
  // text field".
  return isEditable(node) ? '' : undefined;
}

function isSame(a: Candidate, b: Candidate): boolean {
  if (a.label !== b.label) return false;
  const [one, other] = [center(a.box), center(b.box)];
  return Math.abs(one.x - other.x) < SAME_PX && Math.abs(one.y - other.y) < SAME_PX;
}

function pixelAt(point: Point, frame: FrameGeometry): Point {
  const { x, y } = globalToImage(point, frame);
  // Pixels count from 0, so in a picture 500 wide the last x is 499. The middle of the target,
  // used for scrolling, may lie outside the picture and is moved to its edge.
  return { x: clamp(x, 0, frame.width - 1), y: clamp(y, 0, frame.height - 1) };
}

const press = (keys: string, label: string): Unnumbered => ({
  kind: 'key',
  label,
  action: { name: 'key', input: { keys } },
});

/**
 * The same key as the plain "press Return", which generalOptions leaves out after typing, so
 * Return is offered once either way.
 */
export const SUBMIT = press('return', 'press Return to submit what was just typed');

/** Returns the options that every screen has. */
export function generalOptions(
  target: Rect,
  frame: FrameGeometry,
  now: { canType: boolean; afterTyping: boolean },
): Unnumbered[] {
  const middle = pixelAt(center(target), frame);
  const scroll = (direction: 'up' | 'down'): Unnumbered => ({
    kind: 'scroll',
    label: `scroll ${direction}`,
    action: { name: 'scroll', input: { ...middle, direction, amount: SCROLL_NOTCHES } },
  });
  // Has 13 entries on a plain screen, one more if typing is possible and one fewer after typing.
  // The caller subtracts this length to see how many clicks fit.
  return [
    ...(now.canType ? [{ kind: 'type', label: 'type text into the focused field' } as const] : []),
    ...(now.afterTyping ? [] : [press('return', 'press Return')]),
    press('escape', 'press Escape'),
    press('tab', 'press Tab'),
    press('space', 'press Space'),
    ...['up', 'down', 'left', 'right'].map((way) => press(way, `press the ${way} arrow`)),
    scroll('up'),
    scroll('down'),
    { kind: 'wait', label: 'wait one second', action: { name: 'wait', input: { ms: 1000 } } },
    {
      kind: 'done',
      label: 'DONE: the goal is already achieved on this screen',
      action: { name: 'done', input: { summary: '' } },
    },
    {
      kind: 'give_up',
      label: 'GIVE_UP: the goal cannot be reached from here',
      action: { name: 'give_up', input: { reason: '' } },
    },
  ];
}
