import {
  type CSSProperties,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import type { AnimaShownKind } from '#shared/faces/anima';
import type { Emotion } from '#shared/faces/emotions';
import type { RoomTime } from '#shared/rooms/names';
import { builtInPicture } from '../../components/builtInPicture';
import { portraitSrc } from '../../components/portraitSrc';
import { useReducedMotion } from '../../components/useReducedMotion';
import { type FacepackSource, FacepackView } from '../face/FacepackView';
import { AvatarView } from '../model/AvatarView';
import type { Camera } from '../model/model';
import type { AvatarStatus } from '../status';
import type { IdleConfig } from './motion/config';
import type { IdlePhase } from './motion/pose';
import { useIdleMotion } from './motion/useIdleMotion';
import styles from './RoomAvatar.module.css';
import { type AvatarUse, type Figure, faceless } from './resolveKind';
import { CloudCutoutFigure, PortraitFigure, Silhouette } from './stills';
import { CROSSFADE_MS, useCrossfade } from './useCrossfade';
import { useFigure } from './useFigure';

/** How far a figure reaches below the floor, so that no step shows where it is cut off. */
const SINK = 0.07;
const BUST_CAMERA: Camera = { zoom: 1.35, x: 0, y: 0.175 };
/** What of somebody from head to boots a face pack shows of the others. */
const CLOSE_CAMERA: Camera = { zoom: 2.2, x: 0, y: 0.57 };
/** The width of each figure for a height of 1; the others are as wide as their picture. */
const WIDTHS: Partial<Record<AnimaShownKind, number>> = {
  live2d: 1.1,
  rig: 1.1,
  facepack: 1.15,
  placeholder: 0.6,
};

/** A face pack this narrow shows somebody from head to boots. */
const NARROW = 0.6;
/** Who has feet stays on the floor with them, and sways from one to the other. */
const ON_FOOT: Partial<IdleConfig> = { standLift: 0.026, stepLeanDeg: 3 };

export interface RoomAvatarProps {
  slot: { height: number; fps: number; time: RoomTime };
  characterId: string;
  name: string;
  use?: AvatarUse;
  portrait?: string | null;
  facepack?: FacepackSource | null;
  speaking?: boolean;
  /** How far her mouth is open, from 0 to 1. */
  levelRef?: RefObject<number>;
  emotion?: Emotion | null;
  /** A face to make, in place of the emotion's. */
  face?: string | null;
  /** Goes up when the same face is to be made again. */
  faceSeq?: number;
  /** She is needed here, and doesn't go for a walk. */
  busy?: boolean;
  motion?: false | Partial<IdleConfig>;
  /** Which part of an imported avatar shows. */
  camera?: Camera;
  /** Shows her head and shoulders, also where there is more of her. */
  isClose?: boolean;
  /** Each new value has her leave for a while. */
  walkOffSignal?: unknown;
  walkOffAwayMs?: number;
  onKind?: (kind: AnimaShownKind) => void;
  onPhase?: (phase: IdlePhase) => void;
}

/** A companion in her room, as the best that there is of her. */
export const RoomAvatar = (props: RoomAvatarProps) => <Avatar key={props.characterId} {...props} />;

function Avatar(props: RoomAvatarProps) {
  const { slot, characterId, name, use = 'auto', facepack, motion = {}, levelRef } = props;
  const { speaking = false, busy = false, emotion = null, face = emotion } = props;
  const portraitUrl = portraitSrc(props.portrait) ?? builtInPicture(characterId) ?? null;
  const isReduced = useReducedMotion();
  const [figure, fail] = useFigure({ characterId, use, facepack, portraitUrl }, props.onKind);
  const { outgoing, onReady, drop } = useCrossfade(figure, isReduced);
  const [phase, setPhase] = useState<IdlePhase>('seated');
  /** How wide her face pack is for a height of 1: some show her from head to boots. */
  const [shape, setShape] = useState(0.8);
  const kind = figure?.kind;

  const stage = useRef<HTMLDivElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const moves = motion !== false && !isReduced;
  const { forceWalk } = useIdleMotion(stage, body, {
    fps: slot.fps,
    height: slot.height,
    busy,
    speaking,
    levelRef,
    enabled: moves,
    config: motion ? { ...(shape < NARROW && ON_FOOT), ...motion } : undefined,
    isFaceless: kind !== undefined && faceless(kind),
    onPhase: (next) => {
      setPhase(next);
      props.onPhase?.(next);
    },
  });
  useWalkOff(props.walkOffSignal, () => forceWalk(props.walkOffAwayMs));

  const height = slot.height * (1 + SINK);
  const width = kind && WIDTHS[kind] && WIDTHS[kind] * height;
  const onStatus = (status: AvatarStatus) => {
    if (status === 'ready') onReady();
    if (status === 'error' && kind) fail(kind);
  };
  const view = {
    characterId,
    speaking,
    levelRef,
    onStatus,
    fps: phase === 'away' ? 0 : slot.fps,
    className: styles.whole,
  };
  const still = (shown: Figure, onError: () => void, onShown?: () => void) => {
    const look = { height, name, onError, onReady: onShown };
    if (shown.cut) return <CloudCutoutFigure {...look} cut={shown.cut} />;
    if (shown.kind === 'portrait' && portraitUrl) {
      return <PortraitFigure {...look} url={portraitUrl} />;
    }
    return <Silhouette height={height} time={slot.time} />;
  };
  const fading: CSSProperties = { transition: `opacity ${CROSSFADE_MS}ms ease` };

  return (
    <div
      ref={stage}
      className={styles.stage}
      role="img"
      aria-label={name}
      data-avatar-kind={kind ?? 'loading'}
      data-avatar-phase={phase}
      data-avatar-face={(kind === 'facepack' || kind === 'live2d') && face ? face : undefined}
      style={{
        width: Math.max(slot.height * 0.5, width ?? slot.height * 0.75),
        height: slot.height,
      }}
    >
      <div ref={body} className={styles.body} data-away={phase === 'away' || undefined}>
        <div
          className={styles.figure}
          data-time={slot.time}
          style={{ bottom: -SINK * slot.height, width, height }}
        >
          <div
            className={styles.outline}
            data-kezlink-hit
            data-kind={kind}
            style={{ aspectRatio: kind === 'facepack' ? shape : undefined }}
          />
          {(kind === 'live2d' || kind === 'rig') && (
            <AvatarView {...view} emotion={emotion} camera={props.camera ?? BUST_CAMERA} />
          )}
          {figure && kind !== 'live2d' && kind !== 'rig' && (
            <div
              className={styles.incoming}
              data-wide={kind === 'facepack' || undefined}
              style={{
                opacity: outgoing && !outgoing.isFading ? 0 : 1,
                ...(outgoing && fading),
              }}
            >
              {kind === 'facepack' ? (
                <FacepackView
                  {...view}
                  source={facepack ?? undefined}
                  packId={figure.packId}
                  expression={face ?? undefined}
                  expressionSeq={props.faceSeq}
                  life={moves}
                  camera={props.isClose && shape < NARROW ? CLOSE_CAMERA : undefined}
                  onPack={({ canvas: [wide, high] }) => setShape(wide / high)}
                />
              ) : (
                still(figure, () => fail(figure.kind), onReady)
              )}
            </div>
          )}
          {outgoing && (
            <div
              className={styles.outgoing}
              aria-hidden="true"
              style={{ opacity: outgoing.isFading ? 0 : 1, ...fading }}
            >
              {still(outgoing.figure, drop)}
            </div>
          )}
        </div>
      </div>
    </div>
  );
}

/** Calls `leave` for each new value of the signal, but not for the one that it begins with. */
function useWalkOff(signal: unknown, leave: () => void): void {
  const seen = useRef(signal);
  const go = useEffectEvent(leave);
  useEffect(() => {
    if (signal === seen.current) return;
    seen.current = signal;
    if (signal !== undefined) go();
  }, [signal]);
}
