import { useEffect, useState } from 'react';
import { type Figure, faceless } from './resolveKind';

export const CROSSFADE_MS = 700;
/** The new figure is shown after this time even if it isn't ready. */
const CROSSFADE_WAIT_MS = 4000;

interface Outgoing {
  figure: Figure;
  isFading: boolean;
}

/** Keeps a simpler figure until a better one is ready, and then fades it out. */
export function useCrossfade(figure: Figure | undefined, isReduced: boolean) {
  const [last, setLast] = useState(figure);
  const [outgoing, setOutgoing] = useState<Outgoing>();
  const drop = () => setOutgoing(undefined);
  const fade = () => setOutgoing((leaving) => leaving && { ...leaving, isFading: true });

  if (figure !== last) {
    setLast(figure);
    if (last && figure && !isReduced && shouldFade(last, figure)) {
      setOutgoing({ figure: last, isFading: false });
    } else if (last?.kind !== figure?.kind) {
      drop();
    }
  }

  const isFading = outgoing?.isFading;
  useEffect(() => {
    if (isFading === undefined) return;
    const timer = isFading
      ? setTimeout(() => setOutgoing(undefined), CROSSFADE_MS + 50)
      : setTimeout(
          () => setOutgoing((leaving) => leaving && { ...leaving, isFading: true }),
          CROSSFADE_WAIT_MS,
        );
    return () => clearTimeout(timer);
  }, [isFading]);

  return { outgoing, onReady: fade, drop };
}

const shouldFade = (from: Figure, to: Figure): boolean =>
  (to.kind === 'facepack' && faceless(from.kind)) ||
  (to.kind === 'cutout' && (from.kind === 'portrait' || from.kind === 'placeholder'));
