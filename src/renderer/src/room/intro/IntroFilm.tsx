/*
 * Plays a full-window film over the page while a link is made, and reports how that went. One
 * `IntroRun` holds the state: link events from `source` and skips go into it, and an
 * animation-frame loop asks it for the picture at the current time. That picture sits in React
 * state, and a render passes it on to the sky canvases, the room and the captions. Events, skips
 * and pictures share one clock, which starts in the layout effect. When a picture carries a
 * result, the loop stops and the report goes out before the parent hears that the film has
 * finished.
 */
import {
  type CSSProperties,
  memo,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import type { Rect } from '#shared/entrance/rect';
import { PLAIN_COLOURS } from '#shared/rooms/drawing/overlay';
import { DESKTOP_STAGE } from '#shared/rooms/drawing/viewport';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { RoomState } from '#shared/rooms/state';
import { RoomAvatar, type RoomAvatarProps } from '../../avatar/figure/RoomAvatar';
import { Button } from '../../components/Button';
import { useModality } from '../../components/modality';
import { ScreenReaderText } from '../../components/ScreenReaderText';
import { useT } from '../../i18n/lang';
import { RoomCanvas } from '../canvas/RoomCanvas';
import type { Resolve } from '../draw/files';
import styles from './IntroFilm.module.css';
import { type CaptionId, captionInk, type IntroFrame, type IntroView } from './introFrame';
import { type IntroMoment, type IntroResult, IntroRun } from './introRun';
import { drawBack, drawFront, drawStars, grainUrl } from './introSky';
import { FAILURE_LINE, STATUS_LINES, SUCCESS_LINE } from './linkPlan';
import type { LinkReport } from './linkReport';
import type { LinkSource } from './linkSource';
import { TypingLine } from './TypingLine';
import { typedAt } from './typing';
import { worldNumber } from './world';

/** Above the window's dialogs, and below the card that follows the film. */
const Z_INDEX = 1050;

interface IntroRoom {
  manifest: RoomManifest;
  state: RoomState;
  resolveUrl: Resolve;
}

interface IntroFilmProps extends Pick<IntroView, 'end' | 'tone' | 'isReduced'> {
  companion: Pick<RoomAvatarProps, 'characterId' | 'name' | 'portrait' | 'use'>;
  /** The room in which the film ends; `null` for a plain colour. */
  room: IntroRoom | null;
  /**
   * Its `log` gives the run its starting state on the first render. Later events arrive through
   * `subscribe`.
   */
  source: LinkSource;
  /** The window covers the desktop, so the last picture stays and only the words fade. */
  isHeld: boolean;
  /** The position of the display in the window, if it covers the desktop. */
  display?: Rect;
  /**
   * Called from the frame loop with the final result. Removing the film early doesn't call it.
   */
  onFinish: (result: IntroResult) => void;
  /**
   * Called just before `onFinish`, or on removal if the film hadn't ended by then.
   */
  onReport: (report: LinkReport) => void;
}

/** The film that links a companion to the desktop. It begins in a dark sky and ends in her room. */
export function IntroFilm(props: IntroFilmProps) {
  const { end, tone, isReduced, companion, room, display } = props;
  const t = useT();
  const film = useRef<HTMLDivElement>(null);
  const { moment, skip, hasLook } = useIntroRun(props);
  useModality(film, Z_INDEX, skip);
  const { frame, opacity, wordsOpacity } = moment;
  const plainColour = PLAIN_COLOURS[tone];
  // Blur is 4px and brightness 1.35 at the start of her entrance, and both shrink together. At a
  // blur of 0.004px the brightness is about 1.0004, so dropping the filter there makes no visible
  // jump.
  const companionStyle = {
    '--her-opacity': hasLook ? frame.companion.opacity : 0,
    '--her-rise': `${frame.companion.rise.toFixed(2)}px`,
    '--her-filter':
      frame.companion.blur > 0.004
        ? `brightness(${frame.companion.brightness.toFixed(3)}) blur(${frame.companion.blur.toFixed(2)}px)`
        : 'none',
  };
  const { now } = frame.captions;

  // The order of the children is the stacking order: the room lies between the back and front of
  // the sky, the plain colour covers them all, and the words stay readable on top of it.
  return createPortal(
    <div ref={film} className={styles.film} style={{ zIndex: Z_INDEX, opacity }}>
      <div role="dialog" aria-modal="true" aria-label="RazodAdad" tabIndex={-1}>
        <Sky layer="stars" frame={frame} />
        <Sky layer="back" frame={frame} />
        <div
          className={styles.place}
          style={{ opacity: frame.room, ...companionStyle } as CSSProperties}
        >
          {!(end === 'room' && room) && (
            <div className={styles.layer} style={{ background: plainColour }} />
          )}
          {room && (
            <Room room={room} companion={companion} display={display} isVisible={frame.room > 0} />
          )}
        </div>
        <Sky layer="front" frame={frame} />
        <Grain opacity={1 - frame.room} />
        {frame.solid > 0.0005 && (
          <div className={styles.layer} style={{ background: plainColour, opacity: frame.solid }} />
        )}
        <div
          className={styles.words}
          data-tone
          style={
            { opacity: wordsOpacity, '--dark': `${100 * captionInk(frame)}%` } as CSSProperties
          }
        >
          <Captions
            frame={frame}
            isReduced={isReduced}
            characterId={companion.characterId}
            name={companion.name}
          />
          {now?.id === 'fail' && (
            <Button kind="secondary" className={styles.close} onClick={skip}>
              {t('Close')}
            </Button>
          )}
        </div>
      </div>
    </div>,
    document.body,
  );
}

/**
 * Reads the window's size on each call, so the next picture after a resize already has the new
 * size.
 */
const viewOf = ({ end, tone, isReduced }: IntroFilmProps): IntroView => ({
  end,
  tone,
  isReduced,
  width: innerWidth,
  height: innerHeight,
});

/** Plays the film with one picture for each display frame. */
function useIntroRun(props: IntroFilmProps) {
  const { source, isReduced } = props;
  // These effect events read the latest props, so a new callback or a changed `isHeld` doesn't
  // restart the effect below, which would set the clock back to zero.
  const view = useEffectEvent(() => viewOf(props));
  const isHeld = useEffectEvent(() => props.isHeld);
  const onFinish = useEffectEvent((result: IntroResult) => props.onFinish(result));
  // `report` returns `null` from its second call on, so the parent gets a single report although
  // both the loop and the cleanup ask for one.
  const onReport = useEffectEvent((report: LinkReport | null) => {
    if (report) props.onReport(report);
  });
  // The initialiser runs for the first render only. The run therefore keeps its recorded events,
  // and the `isReduced` it was created with, across renders.
  const [run] = useState(() => new IntroRun(source.log, isReduced));
  const clock = useRef<() => number>(() => 0);
  const [moment, setMoment] = useState<IntroMoment>(() => run.at(0, viewOf(props), props.isHeld));
  /** Whether the companion's figure was ready in time. If it wasn't, she doesn't appear later. */
  const hasLook = useRef<boolean | null>(null);
  // Decided at the first picture in which she would be visible, and then kept by `??=`. A `false`
  // is kept too, so a figure installed halfway through her fade doesn't pop in.
  if (moment.frame.companion.opacity > 0) hasLook.current ??= run.hasLook;

  useLayoutEffect(() => {
    const begin = performance.now();
    const now = () => performance.now() - begin;
    clock.current = now;
    // Events are stamped with the film's own time, because the run compares them with the times of
    // the pictures.
    const stop = source.subscribe((event) => run.record(event, now()));
    let request = 0;
    const step = () => {
      const next = run.at(now(), view(), isHeld());
      setMoment(next);
      // The last picture is already in state here, so it stays up until the parent removes the
      // film.
      if (!next.result) {
        request = requestAnimationFrame(step);
        return;
      }
      // Must come before `onFinish`: if the parent removed the film first, the cleanup would
      // report without an action, and the outcome would be "abandoned".
      onReport(run.report(next.result.elapsedMs, next.result.action));
      onFinish(next.result);
    };
    request = requestAnimationFrame(step);
    return () => {
      cancelAnimationFrame(request);
      stop();
      onReport(run.report(now(), null));
    };
  }, [source, run]);

  return {
    moment,
    // Only changes the run's mode; the next animation frame shows the effect. Until the layout
    // effect has run, the clock reads 0.
    skip: () => run.skip(clock.current(), props.isHeld),
    hasLook: hasLook.current === true,
  };
}

/** The sky has no sharp details, so draw it small and enlarge it. */
const SKY = {
  stars: { draw: drawStars, scale: 2 },
  back: { draw: drawBack, scale: 6 },
  front: { draw: drawFront, scale: 6 },
};

function Sky({ layer, frame }: { layer: keyof typeof SKY; frame: IntroFrame }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const { draw, scale } = SKY[layer];
  // A side of 1920px becomes 960px for the stars and 320px for the other two layers. The minimum
  // of 16 keeps the canvas from having no area in a tiny window.
  const [width, height] = [frame.view.width, frame.view.height].map((side) =>
    Math.max(16, Math.round(side / scale)),
  );
  // Setting a canvas's width or height clears it, so the drawing has to follow the commit. `frame`
  // is a new object for each picture, which makes this run every time.
  useEffect(() => {
    const ctx = canvas.current?.getContext('2d');
    if (ctx) draw(ctx, frame);
  }, [draw, frame]);
  return <canvas ref={canvas} className={styles.sky} width={width} height={height} />;
}

function Grain({ opacity }: { opacity: number }) {
  // Passing the function itself lets React call it once on mount, so the image isn't made again
  // for each picture.
  const [url] = useState(grainUrl);
  return <div className={styles.layer} style={{ backgroundImage: `url(${url})`, opacity }} />;
}

interface RoomProps extends Pick<IntroFilmProps, 'companion' | 'display'> {
  room: IntroRoom;
  /**
   * A boolean and not the opacity: it changes when the room begins to show, while an opacity would
   * change during the whole fade and defeat `memo`. Until then the room runs at 0 fps.
   */
  isVisible: boolean;
}

/** CSS variables around the room fade the companion in, so that the room isn't redrawn. */
const Room = memo(({ room, companion, display, isVisible }: RoomProps) => (
  <RoomCanvas
    {...room}
    className={styles.layer}
    style={{ background: 'none' }}
    stage={DESKTOP_STAGE}
    frame={display}
    fps={isVisible ? 30 : 0}
    fadeMs={0}
    avatar={(slot) => (
      <div className={styles.her}>
        <RoomAvatar {...companion} slot={slot} />
      </div>
    )}
  />
));

function Captions({
  frame: { captions },
  isReduced,
  characterId,
  name,
}: {
  frame: IntroFrame;
  isReduced: boolean;
  characterId: string;
  name: string;
}) {
  const t = useT();
  // A numeric id is an index into `STATUS_LINES`. An index without a line gives an empty string.
  const textOf = (id: CaptionId) => {
    const text =
      id === 'success' ? SUCCESS_LINE : id === 'fail' ? FAILURE_LINE : STATUS_LINES[id]?.text;
    return text ? t(text, { world: worldNumber(characterId), name }) : '';
  };
  // The previous line rises as it fades: at an opacity of 0.5 it is 3px higher. The current line
  // fades in as a whole only with reduced motion, since otherwise the typing brings it in.
  const { now, before, opacity } = captions;
  // Screen readers get the whole line at once from the status element, because the typed version
  // is hidden from them and changes with every character.
  const text = now ? textOf(now.id) : '';
  return (
    <div className={styles.caption} style={{ opacity: now ? opacity : 0 }}>
      {before && (
        <p style={{ opacity: before.opacity, translate: `0 ${-6 * (1 - before.opacity)}px` }}>
          <TypingLine line={typedAt(textOf(before.id), before.age, isReduced)} />
        </p>
      )}
      {now && (
        <p
          style={
            isReduced ? { opacity: now.opacity, translate: `0 ${8 * (1 - now.opacity)}px` } : {}
          }
        >
          <TypingLine line={typedAt(text, now.age, isReduced)} />
        </p>
      )}
      <ScreenReaderText role="status">{text}</ScreenReaderText>
    </div>
  );
}
