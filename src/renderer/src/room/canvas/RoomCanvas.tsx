import {
  type CSSProperties,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { Rect } from '#shared/entrance/rect';
import { PLAIN_COLOURS, plainOverlay, type RoomOverlay } from '#shared/rooms/drawing/overlay';
import { type RoomViewport, roomViewport, stageViewport } from '#shared/rooms/drawing/viewport';
import { lightingFilter, warmthMatrix } from '#shared/rooms/lighting';
import type { RoomManifest } from '#shared/rooms/manifest';
import { isPlainRoom, type RoomState } from '#shared/rooms/state';
import { type RoomTimeMix, roomTimeMix } from '#shared/rooms/time';
import type { RoomFileError } from '../draw/files';
import { type LayersUsed, RoomRenderer } from '../draw/renderer';
import type { AvatarSlot, RoomCanvasProps } from './props';
import styles from './RoomCanvas.module.css';
import { RoomWidgets } from './RoomWidgets';
import { usePlainTone } from './usePlainTone';

const CLOCK_TICK_MS = 20_000;
/** While the window is being resized, wait this long before repainting the room. */
const RESIZE_DELAY_MS = 180;

const systemClock = () => new Date();

/** Returns an element's size, without changes of less than half a pixel. */
function useSize(element: RefObject<HTMLElement | null>) {
  const [size, setSize] = useState({ width: 0, height: 0 });
  useLayoutEffect(() => {
    const box = element.current;
    if (!box) return;
    const measure = () => {
      const { width, height } = box.getBoundingClientRect();
      setSize((old) =>
        Math.abs(width - old.width) < 0.5 && Math.abs(height - old.height) < 0.5
          ? old
          : { width, height },
      );
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(box);
    return () => observer.disconnect();
  }, [element]);
  return size;
}

/** Returns a room's time of day, which follows the clock if the room is set to "auto". */
function useTimeMix(state: RoomState, clock: () => Date) {
  const { time } = state;
  const [mix, setMix] = useState(() => roomTimeMix(state, clock()));
  useEffect(() => {
    const update = () => {
      const next = roomTimeMix({ time }, clock());
      const isSame = (old: RoomTimeMix) =>
        old.from === next.from && old.to === next.to && Math.abs(old.t - next.t) < 0.0001;
      setMix((old) => (isSame(old) ? old : next));
    };
    update();
    if (time !== 'auto') return;
    const timer = setInterval(update, CLOCK_TICK_MS);
    return () => clearInterval(timer);
  }, [time, clock]);
  return mix;
}

/** Returns the room's position in the component. */
function layOut({ manifest, fit, stage }: RoomCanvasProps, { x, y, w, h }: Rect) {
  const { canvas, avatar } = manifest;
  const viewport = stage
    ? stageViewport(canvas, avatar, w, h, stage)
    : roomViewport(canvas, w, h, fit);
  return { ...viewport, left: viewport.left + x, top: viewport.top + y };
}

/** Returns an empty room, of which only the wall shows. */
const emptyRoom = (manifest: RoomManifest, state: RoomState): RoomState => ({
  ...state,
  slots: Object.fromEntries(Object.keys(manifest.slots).map((slot) => [slot, { id: null }])),
  items: [],
});

/** A companion's room with the companion in it. */
export function RoomCanvas(props: RoomCanvasProps) {
  const { manifest, state, resolveUrl, fps = 30, fadeMs = 1200, clock = systemClock } = props;
  const root = useRef<HTMLDivElement>(null);
  const back = useRef<HTMLCanvasElement>(null);
  const fx = useRef<HTMLCanvasElement>(null);
  const front = useRef<HTMLCanvasElement>(null);
  const glow = useRef<HTMLCanvasElement>(null);
  const [renderer, setRenderer] = useState<RoomRenderer | null>(null);
  const [used, setUsed] = useState<LayersUsed>({ front: false, glow: false, fx: false });
  const [roomOverlay, setRoomOverlay] = useState<RoomOverlay | null>(null);

  const onReady = useEffectEvent(() => props.onReady?.());
  const onShown = useEffectEvent((shown: RoomState) => props.onShown?.(shown));
  const onError = useEffectEvent((error: RoomFileError) => {
    if (props.onError) props.onError(error);
    else console.warn(`[kezlink] room file failed: ${error.file}: ${error.message}`);
  });
  const onOverlay = useEffectEvent((overlay: RoomOverlay) => props.onOverlay?.(overlay));
  const onLayout = useEffectEvent((viewport: RoomViewport) => props.onLayout?.(viewport));

  useLayoutEffect(() => {
    if (!back.current || !front.current || !glow.current) return;
    const created = new RoomRenderer(
      { back: back.current, fx: fx.current, front: front.current, glow: glow.current },
      {
        onReady: () => onReady(),
        onShown: (shown) => onShown(shown),
        onError: (error) => onError(error),
        onOverlay: setRoomOverlay,
        onLayersUsed: setUsed,
      },
    );
    setRenderer(created);
    return () => created.dispose();
  }, []);

  const size = useSize(root);
  const { frame } = props;
  const whole = { x: 0, y: 0, w: size.width, h: size.height };
  const view = frame && frame.w > 0 && frame.h > 0 ? frame : whole;
  const { scale, left, top, width, height } = layOut(props, view);
  useEffect(() => {
    if (scale > 0) onLayout({ scale, left, top, width, height });
  }, [scale, left, top, width, height]);
  useEffect(() => {
    if (!renderer || scale <= 0) return;
    const paint = () => renderer.setResolution(scale * devicePixelRatio);
    if (renderer.resolution === 0) return paint();
    const timer = setTimeout(paint, RESIZE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [renderer, scale]);

  const tone = usePlainTone();
  const isPlain = isPlainRoom(state);
  const drawnState = useMemo(
    () => (isPlain ? emptyRoom(manifest, state) : state),
    [isPlain, manifest, state],
  );
  const mix = useTimeMix(state, clock);
  // Before the paint, so that an item dragged into or out of the room is never missing or doubled.
  useLayoutEffect(
    () => renderer?.setScene(manifest, drawnState, resolveUrl),
    [renderer, manifest, drawnState, resolveUrl],
  );
  useEffect(() => renderer?.setFps(fps), [renderer, fps]);
  useEffect(() => renderer?.setFadeMs(fadeMs), [renderer, fadeMs]);
  useEffect(() => renderer?.setMix(mix), [renderer, mix]);

  const overlay = useMemo(
    () => (isPlain ? plainOverlay(tone) : roomOverlay),
    [isPlain, tone, roomOverlay],
  );
  useEffect(() => {
    if (overlay) onOverlay(overlay);
  }, [overlay]);

  const warmthFilterId = useId();
  const { lighting, widgets = [] } = state;
  const warmth = warmthMatrix(lighting?.warmth ?? 0);
  const filter = lightingFilter(lighting, warmth && `url(#${warmthFilterId})`) ?? undefined;
  const plainColour = PLAIN_COLOURS[tone];

  const { avatar } = props;
  const { x, y, height: avatarHeight } = manifest.avatar;
  const slot: AvatarSlot = {
    x: x * scale,
    y: y * scale,
    height: avatarHeight * scale,
    scale,
    time: mix.t >= 0.5 ? mix.to : mix.from,
    fps,
  };

  return (
    <div
      ref={root}
      className={`${styles.root} ${props.className ?? ''}`}
      style={{ background: isPlain ? plainColour : '#000', ...props.style }}
      data-plain={isPlain ? tone : undefined}
      data-lit={filter ? '' : undefined}
    >
      {warmth && (
        <svg className={styles.filters} aria-hidden="true">
          <filter id={warmthFilterId} colorInterpolationFilters="sRGB">
            <feColorMatrix values={warmth.join(' ')} />
          </filter>
        </svg>
      )}
      {isPlain && filter && (
        <div className={styles.fill} style={{ background: plainColour, filter }} />
      )}
      <div
        className={styles.scene}
        style={{ left, top, width, height, '--room-light': filter ?? 'none' } as CSSProperties}
        data-room-scene
      >
        <canvas
          ref={back}
          className={styles.layer}
          role={props['aria-label'] && 'img'}
          aria-label={props['aria-label']}
          data-layer="back"
        />
        <canvas
          ref={fx}
          className={styles.layer}
          data-layer="fx"
          data-unused={!used.fx || undefined}
        />
        {props.behindHer && <div className={styles.fill}>{props.behindHer}</div>}
        {widgets.length > 0 && (
          <div
            className={styles.widgets}
            style={{
              left: view.x - left,
              top: view.y - top,
              width: view.w,
              height: view.h,
            }}
          >
            <RoomWidgets
              widgets={widgets}
              width={view.w}
              height={view.h}
              running={fps > 0}
              clock={clock}
              edit={props.widgetEdit}
            />
          </div>
        )}
        {avatar && (
          <div
            className={styles.avatar}
            style={{
              left: slot.x,
              top: slot.y - slot.height,
              height: slot.height,
              filter: lighting?.character ? filter : undefined,
            }}
          >
            {typeof avatar === 'function' ? avatar(slot) : avatar}
          </div>
        )}
        <canvas ref={front} className={styles.layer} data-unused={!used.front || undefined} />
        {props.held && <div className={styles.fill}>{props.held}</div>}
        <canvas
          ref={glow}
          className={`${styles.layer} ${styles.glow}`}
          data-unused={!used.glow || undefined}
        />
      </div>
      {props.children && <div className={styles.overlay}>{props.children}</div>}
    </div>
  );
}
