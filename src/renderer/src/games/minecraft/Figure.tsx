import { useEffect, useRef, useState } from 'react';
import type { SkinViewer } from 'skinview3d';
import { useReducedMotion } from '../../components/useReducedMotion';
import { useT } from '../../i18n/lang';
import styles from './Figure.module.css';
import { FlatFigure } from './FlatFigure';
import { mannequin } from './mannequin';

interface FigureProps {
  /** The address of what she wears; null while nobody knows it. */
  skin: string | null;
  name: string;
  width: number;
  height: number;
}

/** A companion as she stands in the game. */
export function Figure({ skin, name, width, height }: FigureProps) {
  const t = useT();
  const canvas = useRef<HTMLCanvasElement>(null);
  const [viewer, setViewer] = useState<SkinViewer | null>(null);
  const [isFlat, setFlat] = useState(false);
  const isStill = useReducedMotion();

  useEffect(() => {
    let opened: SkinViewer | undefined;
    let isGone = false;
    async function open() {
      const { IdleAnimation, SkinViewer } = await import('skinview3d');
      if (isGone || !canvas.current) return;
      opened = new SkinViewer({ canvas: canvas.current, width, height, zoom: 0.85 });
      opened.animation = new IdleAnimation();
      opened.controls.enableZoom = false;
      opened.controls.enablePan = false;
      setViewer(opened);
    }
    open().catch((error: Error) => {
      console.warn(`no figure in 3D: ${error.message}`);
      setFlat(true);
    });
    return () => {
      isGone = true;
      if (opened) close(opened);
    };
  }, [width, height]);

  useEffect(() => {
    if (viewer?.animation) viewer.animation.paused = isStill;
  }, [viewer, isStill]);

  useEffect(() => {
    if (!viewer || !skin) return;
    // The viewer itself would wear whichever skin comes last.
    let isLate = false;
    const picture = new Image();
    picture.crossOrigin = 'anonymous';
    picture.src = skin;
    picture
      .decode()
      .then(() => isLate || viewer.loadSkin(picture))
      .catch(() => isLate || viewer.loadSkin(mannequin()));
    return () => {
      isLate = true;
    };
  }, [viewer, skin]);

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
  // Newer versions of three.js have what it ends last under another name.
  Object.assign(viewer.fxaaPass, { fsQuad: viewer.fxaaPass });
  viewer.dispose();
}
