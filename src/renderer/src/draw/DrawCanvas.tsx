import {
  type KeyboardEvent,
  type PointerEvent,
  type RefObject,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { CANVAS_H, CANVAS_W, type DrawStroke, type Point } from '#shared/draw/state';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './DrawCanvas.module.css';
import { Easel, RATIO } from './Easel';
import { hitTestStroke, LINE_WIDTH } from './paper';

/** The main process takes no longer ones. */
const MAX_POINTS = 4000;
const MIN_SPACING = 2.2;
/** How far a key moves the pen; with Shift, further. */
const KEY_STEP = 10;
const KEY_LEAP = 50;

const KEY_WAYS: Readonly<Record<string, [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

export type CanvasMode = 'player-draw' | 'ai-draw' | 'view';

/** What the screen may ask of the page. */
export interface CanvasControl {
  /** Calls back once her strokes up to now are drawn. */
  queueBarrier(callback: () => void): void;
}

interface DrawCanvasProps {
  characterId: string;
  strokes: readonly DrawStroke[];
  mode: CanvasMode;
  tool: 'pen' | 'eraser';
  /** Another turn, or a page that she wiped, begins anew. */
  turnToken: string;
  clearToken: number;
  onStroke(stroke: DrawStroke): void;
  onErase(strokeId: string): void;
  controlRef?: RefObject<CanvasControl | null>;
}

/** The page between the two: the user draws on it, and watches a companion draw. */
export function DrawCanvas(props: DrawCanvasProps) {
  const { characterId, strokes, mode, tool, turnToken, clearToken, controlRef } = props;
  const t = useT();
  const wrapper = useRef<HTMLDivElement>(null);
  const paper = useRef<HTMLCanvasElement>(null);
  const motion = useRef<HTMLCanvasElement>(null);
  const easel = useRef<Easel>(null);
  const turn = `${turnToken} ${clearToken}`;
  const page = usePage(strokes, mode, turn);

  useEffect(() => {
    if (!paper.current || !motion.current) return;
    const made = new Easel(paper.current, motion.current, page.keepHers);
    easel.current = made;
    return () => made.close();
  }, [page.keepHers]);
  useSizing(wrapper, easel);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new turn forgets the last one's strokes
  useEffect(() => () => easel.current?.clear(), [turn]);
  useEffect(() => easel.current?.show(page.shown), [page.shown]);

  useEffect(
    () =>
      kez.onDrawAiStroke((stroke) => {
        const isHere = stroke.characterId === characterId && stroke.turnKey === turnToken;
        if (isHere) easel.current?.replay(stroke);
      }),
    [characterId, turnToken],
  );
  useEffect(
    () =>
      kez.onDrawSnapshotRequest((request) => {
        if (request.characterId !== characterId) return;
        const picture = easel.current?.snapshot() ?? '';
        kez.drawSnapshot(request.requestId, picture).catch(() => {});
      }),
    [characterId],
  );
  useImperativeHandle(controlRef, () => ({
    queueBarrier: (callback) => {
      if (easel.current) easel.current.afterDrawing(callback);
      else callback();
    },
  }));

  const isDrawing = mode === 'player-draw';
  const pen = usePen({ ...props, page, easel });
  return (
    <div
      ref={wrapper}
      className={styles.page}
      data-tool={isDrawing ? tool : 'none'}
      {...(isDrawing && {
        role: 'application',
        tabIndex: 0,
        'aria-label': t('Page: arrow keys move the pen, Space lowers and lifts it'),
        ...pen.listeners,
      })}
    >
      <canvas ref={paper} role="img" aria-label={t('The drawing')} />
      <canvas ref={motion} aria-hidden />
      {isDrawing && pen.cursor && (
        <i
          className={styles.cursor}
          data-down={pen.isDown || undefined}
          style={{
            left: `${(pen.cursor.x / CANVAS_W) * 100}%`,
            top: `${(pen.cursor.y / CANVAS_H) * 100}%`,
          }}
        />
      )}
    </div>
  );
}

interface Page {
  /** All finished strokes that are to be seen. */
  shown: readonly DrawStroke[];
  keepHers(stroke: DrawStroke): void;
  /** Shows a stroke of the user's until the main process has it. */
  add(stroke: DrawStroke): void;
  remove(id: string): void;
}

/** What stands on the page: during her turn only what her hand has drawn by now. */
function usePage(strokes: readonly DrawStroke[], mode: CanvasMode, turn: string): Page {
  const [own, setOwn] = useState<readonly DrawStroke[]>([]);
  const [gone, setGone] = useState<readonly string[]>([]);
  // Whoever comes back in her turn sees what she has drawn before.
  const [hers, setHers] = useState<readonly DrawStroke[]>(mode === 'ai-draw' ? strokes : []);
  const [lastTurn, setLastTurn] = useState(turn);
  if (turn !== lastTurn) {
    setLastTurn(turn);
    setOwn([]);
    setGone([]);
    setHers([]);
  }
  const [keepHers] = useState(() => (stroke: DrawStroke) => setHers((drawn) => [...drawn, stroke]));
  const [last, setLast] = useState({ strokes, own, gone, shown: strokes });
  let { shown } = last;
  if (last.strokes !== strokes || last.own !== own || last.gone !== gone) {
    const known = new Set(strokes.map(({ id }) => id));
    const onTheirWay = own.filter(({ id }) => !known.has(id));
    if (onTheirWay.length < own.length) setOwn(onTheirWay);
    shown = [...strokes, ...onTheirWay].filter(({ id }) => !gone.includes(id));
    setLast({ strokes, own, gone, shown });
  }
  return {
    shown: mode === 'ai-draw' ? hers : shown,
    keepHers,
    add: (stroke) => setOwn((drawn) => [...drawn, stroke]),
    remove: (id) => setGone((ids) => [...ids, id]),
  };
}

/** Fills the largest page that fits, and tells the screen how wide the pen is there. */
function useSizing(
  wrapper: RefObject<HTMLDivElement | null>,
  easel: RefObject<Easel | null>,
): void {
  useEffect(() => {
    const box = wrapper.current;
    const around = box?.parentElement;
    if (!box || !around) return;
    const resize = () => {
      const width = Math.max(1, Math.min(around.clientWidth, around.clientHeight * RATIO));
      box.style.width = `${width}px`;
      box.style.height = `${width / RATIO}px`;
      const pen = ((LINE_WIDTH * width) / CANVAS_W).toFixed(2);
      box.closest<HTMLElement>('[data-paper]')?.style.setProperty('--hand-stroke', `${pen}px`);
      const dots = width * devicePixelRatio;
      easel.current?.resize(Math.max(1, Math.round(dots)), Math.max(1, Math.round(dots / RATIO)));
    };
    const observer = new ResizeObserver(resize);
    observer.observe(around);
    resize();
    return () => observer.disconnect();
  }, [wrapper, easel]);
}

interface PenProps extends DrawCanvasProps {
  page: Page;
  easel: RefObject<Easel | null>;
}

/** The user's pen and eraser, moved by a mouse, a pen, a finger or keys. */
function usePen({ tool, onStroke, onErase, page, easel }: PenProps) {
  const points = useRef<Point[]>([]);
  const pointer = useRef<{ id: number; type: string }>(null);
  /** Whoever draws with a pen rests a hand on the page. */
  const hasPen = useRef(false);
  const [cursor, setCursor] = useState<Point | null>(null);
  const [isDown, setDown] = useState(false);

  const erase = (at: Point) => {
    const hit = hitTestStroke(page.shown, at);
    if (!hit) return;
    page.remove(hit.id);
    onErase(hit.id);
  };

  const begin = (at: Point) => {
    if (tool === 'eraser') {
      erase(at);
      return;
    }
    points.current = [at];
    easel.current?.follow(points.current);
  };

  const move = (at: Point) => {
    if (tool === 'eraser') {
      erase(at);
      return;
    }
    const last = points.current.at(-1);
    if (!last || Math.hypot(at.x - last.x, at.y - last.y) < MIN_SPACING) return;
    points.current.push(at);
    easel.current?.follow(points.current);
    if (points.current.length < MAX_POINTS) return;
    lift();
    begin(at);
  };

  const lift = (isKept = true) => {
    const drawn = points.current;
    points.current = [];
    const [first, second] = drawn;
    if (first && isKept) {
      const stroke = {
        id: `p-${crypto.randomUUID()}`,
        points: second ? drawn : [first, { x: first.x + 0.5, y: first.y }],
      };
      page.add(stroke);
      onStroke(stroke);
    }
    easel.current?.follow(null);
  };

  const placeOf = (event: Pick<PointerEvent, 'clientX' | 'clientY'>, box: Element): Point => {
    const { left, top, width, height } = box.getBoundingClientRect();
    return {
      x: ((event.clientX - left) / Math.max(1, width)) * CANVAS_W,
      y: ((event.clientY - top) / Math.max(1, height)) * CANVAS_H,
    };
  };

  function onPointerDown(event: PointerEvent<HTMLElement>) {
    const { pointerId: id, pointerType: type, button, currentTarget } = event;
    if (type === 'pen') hasPen.current = true;
    if (button !== 0 || (type === 'touch' && hasPen.current)) return;
    // The pen comes down after the hand that holds it.
    if (pointer.current && !(type === 'pen' && pointer.current.type === 'touch')) return;
    if (pointer.current) lift(false);
    putKeysAway();
    pointer.current = { id, type };
    currentTarget.setPointerCapture(id);
    begin(placeOf(event, currentTarget));
  }

  function onPointerMove(event: PointerEvent<HTMLElement>) {
    if (event.pointerId !== pointer.current?.id) return;
    const box = event.currentTarget;
    const { nativeEvent } = event;
    const between = nativeEvent.getCoalescedEvents?.() ?? [];
    for (const point of between.length > 0 ? between : [nativeEvent]) move(placeOf(point, box));
  }

  function onPointerUp(event: PointerEvent<HTMLElement>) {
    if (event.pointerId !== pointer.current?.id) return;
    pointer.current = null;
    lift();
  }

  function onKeyDown(event: KeyboardEvent) {
    const way = KEY_WAYS[event.key];
    const at = cursor ?? { x: CANVAS_W / 2, y: CANVAS_H / 2 };
    if (way) {
      const step = event.shiftKey ? KEY_LEAP : KEY_STEP;
      const next = {
        x: Math.min(CANVAS_W, Math.max(0, at.x + way[0] * step)),
        y: Math.min(CANVAS_H, Math.max(0, at.y + way[1] * step)),
      };
      setCursor(next);
      if (isDown) move(next);
    } else if (event.key === ' ') {
      setCursor(at);
      if (isDown) lift();
      else begin(at);
      setDown(!isDown && tool === 'pen');
    } else {
      return;
    }
    event.preventDefault();
  }

  /** The pen that the keys have moved. */
  function putKeysAway() {
    if (isDown) lift();
    setDown(false);
    setCursor(null);
  }

  const listeners = {
    onPointerDown,
    onPointerMove,
    onPointerUp,
    onPointerCancel: onPointerUp,
    onKeyDown,
    onBlur: putKeysAway,
  };
  return { listeners, cursor, isDown };
}
