import { type TransitionEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useReducedMotion } from '../components/useReducedMotion';
import { Footsteps } from './footsteps';
import styles from './Stage.module.css';
import { type AdvanceKind, type Instant, TransitionGate } from './transitionGate';

const WALK_FRAME_MS = 260;
const TALK_FRAME_MS = 130;
const GRASS_FRAME_MS = 420;
const GROUND_TRANSITION_MS = 2400;
const JUK_WALK_TRANSITION_MS = { side: 2600, centre: 2200 };

export type Pose = 'hidden' | 'entering' | 'idle' | 'talking' | 'shock' | 'leaving';
export type Motion = 'ground_in' | 'juk_entered' | 'juk_left' | 'ground_out';

interface StageProps {
  /** Where the guide stops: beside her questions, or in the middle. */
  place?: 'side' | 'centre';
  groundIn: boolean;
  juk: Pose;
  /** Of the footsteps, from 0 to 1. */
  volume: number;
  /** If set, everything moves at once, without sliding. */
  instant?: Instant;
  /** Called when the ground or the guide has finished sliding. */
  onMotion: (motion: Motion, by: AdvanceKind) => void;
}

/** The meadow in which the guide walks in, talks and walks off. */
export function Stage({ place = 'side', groundIn, juk, volume, instant, onMotion }: StageProps) {
  const onGroundSlid = useSlide(groundIn, GROUND_TRANSITION_MS, instant, (by) =>
    onMotion(groundIn ? 'ground_in' : 'ground_out', by),
  );
  const isWalking = juk === 'entering' || juk === 'leaving';
  const onJukSlid = useSlide(
    isWalking ? juk : null,
    JUK_WALK_TRANSITION_MS[place],
    instant,
    (by) => isWalking && onMotion(juk === 'entering' ? 'juk_entered' : 'juk_left', by),
  );
  const frame = useFrame(juk);
  useFootsteps(isWalking && !instant, frame, volume);
  const stage = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Decode the pictures early: the first frame of a movement would wait for them.
    for (const picture of stage.current?.querySelectorAll('img') ?? []) {
      picture.decode().catch(() => {});
    }
  }, []);
  const jukData = { 'data-pose': juk, 'data-frame': frame };
  return (
    <div ref={stage} className={styles.frame} aria-hidden="true">
      <div className={styles.stage} data-place={place} data-still={instant ? '' : undefined}>
        <Layer name="layer1" />
        <div
          className={styles.ground}
          data-out={groundIn ? undefined : ''}
          onTransitionEnd={onGroundSlid}
        >
          <Layer name="layer2" />
          <div className={styles.juk} {...jukData} onTransitionEnd={onJukSlid}>
            <Frames />
          </div>
          <Grass moves={groundIn} />
          {/* While the guide walks, a copy of her is drawn in front of the grass. */}
          {place === 'side' && isWalking && !instant && (
            <div className={styles.front}>
              <div className={styles.juk} {...jukData} data-copy="">
                <Frames />
              </div>
            </div>
          )}
        </div>
      </div>
    </div>
  );
}

/** A picture in its day or night version, by the system's colour scheme. */
const Picture = ({ name, className }: { name: string; className?: string }) => (
  <picture>
    <source media="(prefers-color-scheme: dark)" srcSet={`./img/onboard/${name}-night.png`} />
    <img src={`./img/onboard/${name}.png`} alt="" draggable={false} className={className} />
  </picture>
);

const Layer = ({ name }: { name: string }) => <Picture name={name} className={styles.layer} />;

const FRAMES = ['stand', 'stride', 'talk', 'shock'] as const;
type Frame = (typeof FRAMES)[number];

const Frames = () => (
  <div className={styles.frames}>
    {FRAMES.map((frame) => (
      <Picture key={frame} name={`juk-${frame}`} className={styles[frame]} />
    ))}
  </div>
);

const GRASS = ['layer3', 'layer4', 'layer5'];

/** A component of its own, so that its frames redraw nothing else. */
function Grass({ moves }: { moves: boolean }) {
  const isReduced = useReducedMotion();
  const frame = useTicks(moves && !isReduced ? GRASS_FRAME_MS : null) % GRASS.length;
  return (
    <div className={styles.grass} data-frame={frame}>
      {GRASS.map((name) => (
        <Picture key={name} name={name} />
      ))}
    </div>
  );
}

function useFrame(juk: Pose): Frame {
  const isTalking = juk === 'talking';
  const isWalking = juk === 'entering' || juk === 'leaving';
  const isEvenFrame =
    useTicks(isTalking ? TALK_FRAME_MS : isWalking ? WALK_FRAME_MS : null) % 2 === 0;
  if (juk === 'shock') return 'shock';
  if (isTalking && isEvenFrame) return 'talk';
  return isWalking && isEvenFrame ? 'stride' : 'stand';
}

/** Counts up every `ms`, and starts again from 0 when `ms` changes. `null` stops it. */
function useTicks(ms: number | null): number {
  const [ticks, setTicks] = useState(0);
  useEffect(() => {
    setTicks(0);
    if (ms === null) return;
    const timer = setInterval(() => setTicks((count) => count + 1), ms);
    return () => clearInterval(timer);
  }, [ms]);
  return ticks;
}

function useFootsteps(isWalking: boolean, frame: Frame, volume: number): void {
  const [footsteps] = useState(() => new Footsteps());
  const step = useEffectEvent(() => footsteps.step(volume));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new frame is a step
  useEffect(() => {
    if (isWalking) step();
  }, [isWalking, frame]);
  useEffect(() => (isWalking ? () => footsteps.end() : undefined), [isWalking, footsteps]);
}

/**
 * Calls `onEnd` when the slide to a new `state` has finished. Another change restarts it, and
 * `null` slides nowhere. Returns the sliding element's `onTransitionEnd`.
 */
function useSlide<State>(
  state: State,
  expectedMs: number,
  instant: Instant | undefined,
  onEnd: (by: AdvanceKind) => void,
) {
  const gate = useRef<TransitionGate>(undefined);
  const previous = useRef(state);
  const arm = useEffectEvent(() => {
    gate.current = new TransitionGate({ expectedMs, instant, onAdvance: onEnd });
  });
  useEffect(() => {
    if (previous.current === state) return;
    previous.current = state;
    if (state !== null) arm();
    return () => gate.current?.cancel();
  }, [state]);
  useEffect(() => {
    if (instant) gate.current?.finish(instant);
  }, [instant]);
  return ({ target, currentTarget, propertyName }: TransitionEvent) => {
    if (target === currentTarget && propertyName === 'transform') {
      gate.current?.finish('transition');
    }
  };
}
