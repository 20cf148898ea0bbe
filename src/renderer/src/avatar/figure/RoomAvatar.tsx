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

/** Figures reach this far below the floor, to hide their cut-off edge. */
const SINK_SHARE = 0.07;
const BUST_CAMERA: Camera = { zoom: 1.35, x: 0, y: 0.175 };
/** For face packs that show the whole body: zooms in on head and shoulders. */
const CLOSE_CAMERA: Camera = { zoom: 2.2, x: 0, y: 0.57 };
/** The width of each figure for a height of 1. The others are as wide as their picture. */
const WIDTHS: Partial<Record<AnimaShownKind, number>> = {
  live2d: 1.1,
  rig: 1.1,
  facepack: 1.15,
  placeholder: 0.6,
};

/** Narrower face packs show the whole body. */
const NARROW = 0.6;
/** Motion for figures with feet: they stay on the floor and sway. */
const STANDING_MOTION: Partial<IdleConfig> = { standLift: 0.026, stepLeanDeg: 3 };

export interface RoomAvatarProps {
  slot: { height: number; fps: number; time: RoomTime };
  characterId: string;
  name: string;
  use?: AvatarUse;
  portrait?: string | null;
  facepack?: FacepackSource | null;
  speaking?: boolean;
  /** How far the mouth is open, from 0 to 1. */
  levelRef?: RefObject<number>;
  emotion?: Emotion | null;
  /** The facial expression, in place of the one for `emotion`. */
  face?: string | null;
  /** Increases when the same expression is to be shown again. */
  faceSeq?: number;
  /** Keeps the companion from going for a walk. */
  busy?: boolean;
  motion?: false | Partial<IdleConfig>;
  /** The visible part of an imported avatar. */
  camera?: Camera;
  /** Shows only head and shoulders, even if the figure has more. */
  isClose?: boolean;
  /** Each new value makes the companion walk away for a while. */
  walkOffSignal?: unknown;
  walkOffAwayMs?: number;
  onKind?: (kind: AnimaShownKind) => void;
  onPhase?: (phase: IdlePhase) => void;
}

/** A companion in her room, as the best figure that is available. */
export const RoomAvatar = (props: RoomAvatarProps) => <Avatar key={props.characterId} {...props} />;

function Avatar(props: RoomAvatarProps) {
  const { slot, characterId, name, use = 'auto', facepack, motion = {}, levelRef } = props;
  const { speaking = false, busy = false, emotion = null, face = emotion } = props;
  const portraitUrl = portraitSrc(props.portrait) ?? builtInPicture(characterId) ?? null;
  const isReduced = useReducedMotion();
  const [figure, fail] = useFigure({ characterId, use, facepack, portraitUrl }, props.onKind);
  const { outgoing, onReady, drop } = useCrossfade(figure, isReduced);
  const [phase, setPhase] = useState<IdlePhase>('seated');
  /** The face pack's width for a height of 1. */
  const [packAspect, setPackAspect] = useState(0.8);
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
    config: motion ? { ...(packAspect < NARROW && STANDING_MOTION), ...motion } : undefined,
    isFaceless: kind !== undefined && faceless(kind),
    onPhase: (next) => {
      setPhase(next);
      props.onPhase?.(next);
    },
  });
  useWalkOff(props.walkOffSignal, () => forceWalk(props.walkOffAwayMs));

  const height = slot.height * (1 + SINK_SHARE);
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
  const stillFigure = (shown: Figure, onError: () => void, onShown?: () => void) => {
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
          style={{ bottom: -SINK_SHARE * slot.height, width, height }}
        >
          <div
            className={styles.outline}
            data-kezlink-hit
            data-kind={kind}
            style={{ aspectRatio: kind === 'facepack' ? packAspect : undefined }}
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
                  camera={props.isClose && packAspect < NARROW ? CLOSE_CAMERA : undefined}
                  onPack={({ canvas: [wide, high] }) => setPackAspect(wide / high)}
                />
              ) : (
                stillFigure(figure, () => fail(figure.kind), onReady)
              )}
            </div>
          )}
          {outgoing && (
            <div
              className={styles.outgoing}
              aria-hidden="true"
              style={{ opacity: outgoing.isFading ? 0 : 1, ...fading }}
            >
              {stillFigure(outgoing.figure, drop)}
            </div>
          )}
        </div>
      </div>
    </div>
  );
}

/** Calls `leave` for each new value of the signal, except for the first. */
function useWalkOff(signal: unknown, leave: () => void): void {
  const lastSignal = useRef(signal);
  const onSignal = useEffectEvent(leave);
  useEffect(() => {
    if (signal === lastSignal.current) return;
    lastSignal.current = signal;
    if (signal !== undefined) onSignal();
  }, [signal]);
}
