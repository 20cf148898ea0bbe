import { type PointerEvent, useRef, useState } from 'react';
import { clamp } from '#shared/numbers';
import { builtInPicture } from '../../components/builtInPicture';
import { PixelPortrait } from '../../components/PixelPortrait';
import { drawFace } from '../../components/pixelFace';
import { portraitSrc } from '../../components/portraitSrc';
import { useVoiceStore } from '../controller/voiceStore';
import type { Caller } from './callers';
import styles from './PortraitBackdrop.module.css';

const DRAWN_SIZE = 512;

/** Returns the background colour of a drawn face. */
const backgroundOf = (seed: string) => drawFace(seed)[0]?.[0];

/** The companions' portraits, as large as possible without cutting off their faces. */
export function PortraitBackdrop({ callers }: { callers: readonly Caller[] }) {
  const speakingId = useVoiceStore((state) => state.speakingId);
  return (
    <div className={styles.panes} aria-hidden="true">
      {callers.map((caller) => (
        <Pane
          key={caller.id}
          caller={caller}
          isDim={callers.length > 1 && speakingId !== null && speakingId !== caller.id}
        />
      ))}
    </div>
  );
}

function Pane({ caller, isDim }: { caller: Caller; isDim: boolean }) {
  const { id, name, character } = caller;
  const seed = id + name;
  const source = portraitSrc(character?.portrait_image) ?? portraitSrc(builtInPicture(seed));
  const [position, setPosition] = useState(50);
  const drag = useRef<{ y: number; from: number; overflow: number } | null>(null);

  function press(event: PointerEvent<HTMLImageElement>) {
    const { currentTarget: picture, pointerId, clientY } = event;
    const overflow = overflowOf(picture);
    if (overflow <= 0) return;
    picture.setPointerCapture(pointerId);
    drag.current = { y: clientY, from: position, overflow };
  }
  function move({ clientY }: PointerEvent) {
    if (!drag.current) return;
    const { y, from, overflow } = drag.current;
    setPosition(clamp(from - ((clientY - y) / overflow) * 100, 0, 100));
  }
  const release = () => {
    drag.current = null;
  };

  return (
    <div
      className={styles.pane}
      data-dim={isDim || undefined}
      style={{ background: source ? undefined : backgroundOf(seed) }}
    >
      {source ? (
        <img
          src={source}
          alt=""
          draggable={false}
          style={{ objectPosition: `50% ${position}%` }}
          onPointerDown={press}
          onPointerMove={move}
          onPointerUp={release}
          onPointerCancel={release}
        />
      ) : (
        <PixelPortrait className={styles.drawn} seed={seed} size={DRAWN_SIZE} aria-hidden />
      )}
    </div>
  );
}

/** Returns how many pixels of a picture's height are cut off. */
function overflowOf({ clientWidth, clientHeight, naturalWidth, naturalHeight }: HTMLImageElement) {
  if (!(clientWidth && clientHeight && naturalWidth && naturalHeight)) return 0;
  const scale = Math.max(clientWidth / naturalWidth, clientHeight / naturalHeight);
  return naturalHeight * scale - clientHeight;
}
