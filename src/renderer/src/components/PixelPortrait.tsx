import { type CSSProperties, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { BuiltInPortrait } from './BuiltInPortrait';
import { builtInPicture } from './builtInPicture';
import { useEyes } from './eyes';
import styles from './PixelPortrait.module.css';
import { drawFace } from './pixelFace';
import { portraitSrc, useNewPortraits } from './portraitSrc';

/** Up to this size, show a close-up of the face. */
const SMALL = 48;

interface PictureProps {
  /** The companion's id followed by her name: the same seed always draws the same face. */
  seed: string;
  /** Draws the face in this many blocks across, to hide who it is; 12 show it in full. */
  blocks?: number;
  onFallback?: () => void;
  /** Called once a picture or the generated face shows. It may be called more than once. */
  onImageSettled?: () => void;
}

type PixelPortraitProps = PictureProps & {
  portraitImage?: string | null;
  /** Shown while there is no portrait, or when it can't be loaded. */
  fallbackImage?: string | null;
  /** Width and height in pixels, unless `style` or a class overrides them. */
  size?: number;
  round?: boolean;
  /** A generated face looks down. */
  looksDown?: boolean;
  style?: CSSProperties;
  className?: string;
} & ({ 'aria-label': string } | { 'aria-hidden': true });

/** A companion's portrait, her shipped picture, or a generated face of pixels. */
export function PixelPortrait({
  portraitImage,
  fallbackImage,
  size = 220,
  round = false,
  looksDown = false,
  style,
  className = '',
  seed,
  blocks,
  onFallback,
  onImageSettled,
  ...name
}: PixelPortraitProps) {
  useNewPortraits();
  const small = size <= SMALL ? builtInPicture(seed, '-small') : null;
  const sources = [portraitSrc(portraitImage), portraitSrc(fallbackImage), portraitSrc(small)];
  const pictures = [...new Set(sources.filter((source) => source !== null))];
  return (
    <div
      {...name}
      role="img"
      className={`${styles.frame} ${className}`}
      data-round={round || undefined}
      style={{ '--portrait-size': `${size}px`, ...style } as CSSProperties}
    >
      <Picture
        // Start afresh for another face: the eyes are drawn onto the canvas.
        key={[seed, ...pictures].join(' ')}
        pictures={pictures}
        seed={seed}
        blocks={blocks}
        looksDown={looksDown}
        onFallback={onFallback}
        onImageSettled={onImageSettled}
      />
    </div>
  );
}

/** Shows the first picture that loads. */
function Picture({
  pictures,
  seed,
  blocks,
  looksDown,
  onFallback,
  onImageSettled,
}: PictureProps & { pictures: string[]; looksDown: boolean }) {
  const [failures, setFailures] = useState(0);
  const source = pictures[failures];
  if (!source && failures === pictures.length && builtInPicture(seed)) {
    const onError = () => setFailures(failures + 1);
    return (
      <BuiltInPortrait
        seed={seed}
        looksDown={looksDown}
        onError={onError}
        onLoad={onImageSettled}
      />
    );
  }
  if (!source) {
    return <DrawnFace seed={seed} blocks={blocks} looksDown={looksDown} onDrawn={onImageSettled} />;
  }
  return (
    <img
      src={source}
      alt=""
      draggable={false}
      onLoad={onImageSettled}
      onError={() => {
        setFailures(failures + 1);
        if (failures + 1 < pictures.length) onFallback?.();
      }}
    />
  );
}

function DrawnFace({
  seed,
  blocks,
  looksDown,
  onDrawn,
}: {
  seed: string;
  blocks?: number;
  looksDown: boolean;
  onDrawn?: () => void;
}) {
  const canvas = useRef<HTMLCanvasElement>(null);

  useLayoutEffect(() => {
    const face = drawFace(seed);
    const paper = canvas.current;
    const pen = paper?.getContext('2d');
    if (!paper || !pen) return;
    paper.width = face[0]?.length ?? 0;
    paper.height = face.length;
    for (const [y, row] of face.entries()) {
      for (const [x, colour] of row.entries()) {
        pen.fillStyle = colour;
        pen.fillRect(x, y, 1, 1);
      }
    }
    if (!blocks) return;
    const few = new OffscreenCanvas(blocks, (blocks * paper.height) / paper.width);
    const brush = few.getContext('2d');
    if (!brush) return;
    brush.imageSmoothingQuality = 'high';
    brush.drawImage(paper, 0, 0, few.width, few.height);
    pen.imageSmoothingEnabled = false;
    pen.drawImage(few, 0, 0, paper.width, paper.height);
  }, [seed, blocks]);
  // The eyes move only once the face is drawn in full.
  useEyes(canvas, seed, looksDown, !blocks);

  // biome-ignore lint/correctness/useExhaustiveDependencies: called once, after the first drawing
  useEffect(() => onDrawn?.(), []);

  return <canvas ref={canvas} />;
}
