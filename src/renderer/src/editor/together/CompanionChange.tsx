import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { useRoom } from '../editorStore';
import { itemBox, slotBox } from '../stage/outlines';
import { useStageStore } from '../stage/stageStore';
import styles from './CompanionChange.module.css';
import { clearPicture, useTogetherStore } from './togetherStore';

const RING_MS = 2400;
const RINGS_MAX = 6;
const RING_GAP = 10;
/** Larger things are noticed without a ring. */
const RING_MAX_SHARE = 0.6;

/** Rings around the things that the companion has just changed. */
export function CompanionChange() {
  const companionEdit = useTogetherStore((together) => together.companionEdit);
  const { state } = useRoom();
  return (
    <div className={styles.layer}>
      {companionEdit && companionEdit.room === state && <Rings key={keyOf(companionEdit)} />}
    </div>
  );
}

const keys = new WeakMap<object, number>();
let count = 0;

/** Returns a unique key for an object, so that each change restarts the animation. */
function keyOf(thing: object): number {
  const key = keys.get(thing) ?? ++count;
  keys.set(thing, key);
  return key;
}

/** The picture of the room before the companion's change, which fades out over the new one. */
export function RoomBefore() {
  const before = useTogetherStore((together) => together.before);
  return before && <Picture key={keyOf(before)} picture={before} />;
}

function Picture({ picture }: { picture: HTMLCanvasElement }) {
  const place = useRef<HTMLDivElement>(null);
  const shown = useStageStore((stage) => stage.shown);
  const [first] = useState(shown);
  useLayoutEffect(() => place.current?.replaceChildren(picture), [picture]);
  return (
    <div
      ref={place}
      className={styles.before}
      data-fading={shown !== first || undefined}
      onAnimationEnd={clearPicture}
    />
  );
}

function Rings() {
  const { manifest, state, time } = useRoom();
  const companionEdit = useTogetherStore((together) => together.companionEdit);
  const outlines = useStageStore((stage) => stage.outlines);
  const { scale, left, top } = useStageStore((stage) => stage.viewport);
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), RING_MS);
    return () => clearTimeout(timer);
  }, []);
  const boxes = useMemo(() => {
    const plan = roomDrawPlan(manifest, state, time);
    const [width, height] = manifest.canvas;
    return [
      ...(companionEdit?.items ?? []).map((index) => itemBox(plan, outlines, index)),
      ...(companionEdit?.slots ?? []).map((slot) => slotBox(plan, outlines, slot)),
    ]
      .filter((box) => box !== null)
      .filter(([, , w, h]) => w * h <= RING_MAX_SHARE * width * height)
      .slice(0, RINGS_MAX);
  }, [manifest, state, time, companionEdit, outlines]);
  if (isOver) return null;
  return boxes.map(([x, y, w, h]) => (
    <div
      key={`${x} ${y} ${w}`}
      className={styles.ring}
      style={{
        left: left + x * scale - RING_GAP,
        top: top + y * scale - RING_GAP,
        width: w * scale + 2 * RING_GAP,
        height: h * scale + 2 * RING_GAP,
      }}
    />
  ));
}
