import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { SkinViewer } from 'skinview3d';
import { type FrameLoop, frameLoop } from '../../avatar/frameLoop';
import { useReducedMotion } from '../../components/useReducedMotion';
import { useT } from '../../i18n/lang';
import styles from './Figure.module.css';
import { FlatFigure } from './FlatFigure';
import { mannequin } from './mannequin';

const FRAME_MS = 1000 / 30;
/** After a pause, the animation continues where it stopped. */
const MAX_STEP_MS = 250;

interface FigureProps {
  /** The address of her skin; `null` while unknown. */
  skin: string | null;
  name: string;
  width: number;
  height: number;
}

/** A companion's 3D figure with her Minecraft skin. */
export function Figure({ skin, name, width, height }: FigureProps) {
  const t = useT();
  const canvas = useRef<HTMLCanvasElement>(null);
  const [figure, setFigure] = useState<{ viewer: SkinViewer; loop: FrameLoop } | null>(null);
  const [isFlat, setFlat] = useState(false);
  const isStill = useReducedMotion();
  const frameDelay = useEffectEvent(() => (isStill ? Infinity : FRAME_MS));

  useEffect(() => {
    let end: (() => void) | undefined;
    let isCancelled = false;
    async function open() {
      const { IdleAnimation, SkinViewer } = await import('skinview3d');
      const element = canvas.current;
      if (isCancelled || !element) return;
      // The viewer's own loop would draw at the full frame rate, even behind the game.
      const viewer = new SkinViewer({
        canvas: element,
        width,
        height,
        zoom: 0.85,
        renderPaused: true,
      });
      const { controls, playerObject } = viewer;
      controls.enableZoom = false;
      controls.enablePan = false;
      const idle = new IdleAnimation();
      let last = performance.now();
      const loop = frameLoop(
        element,
        () => undefined,
        (now) => {
          const delayMs = frameDelay();
          if (delayMs < Infinity)
            idle.update(playerObject, Math.min(now - last, MAX_STEP_MS) / 1000);
          last = now;
          viewer.render();
          return delayMs;
        },
      );
      controls.addEventListener('change', loop.resume);
      end = () => {
        loop.stop();
        close(viewer);
      };
      setFigure({ viewer, loop });
    }
    open().catch((error: Error) => {
      console.warn(`no figure in 3D: ${error.message}`);
      setFlat(true);
    });
    return () => {
      isCancelled = true;
      end?.();
    };
  }, [width, height]);

  useEffect(() => {
    if (!isStill) figure?.loop.resume();
  }, [figure, isStill]);

  useEffect(() => {
    if (!figure || !skin) return;
    // Load the picture here: the viewer would show whichever skin arrives last.
    let isReplaced = false;
    const picture = new Image();
    picture.crossOrigin = 'anonymous';
    picture.src = skin;
    const wear = (picture: HTMLImageElement | HTMLCanvasElement) => {
      if (isReplaced) return;
      figure.viewer.loadSkin(picture);
      figure.loop.resume();
    };
    picture
      .decode()
      .then(() => wear(picture))
      .catch(() => wear(mannequin()));
    return () => {
      isReplaced = true;
    };
  }, [figure, skin]);

  return (
    <div
      className={styles.figure}
      style={{ width, height }}
      role="img"
      aria-label={t("{name}'s player model", { name })}
    >
      {isFlat ? <FlatFigure skin={skin} /> : <canvas ref={canvas} />}
    </div>
  );
}

function close(viewer: SkinViewer): void {
  // The viewer disposes of `fsQuad`, which newer versions of three.js have renamed.
  Object.assign(viewer.fxaaPass, { fsQuad: viewer.fxaaPass });
  viewer.dispose();
}
