import { type CSSProperties, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { SpeechSample, VisemeSubstitutions } from '#shared/faces/mouth';
import type { FacepackManifest } from '#shared/faces/pack';
import type { FrameLoop } from '../frameLoop';
import type { AvatarStatus } from '../status';
import styles from './FacepackView.module.css';
import type { Cell, FaceInputs, FaceReadout } from './scene';
import { showFace } from './showFace';
import type { FacepackSource } from './source';

export type { FacepackSource };

interface FacepackViewProps extends FaceInputs {
  characterId: string;
  /** The source of the face pack. By default, the companion's own or `packId`. */
  source?: FacepackSource;
  packId?: string;
  /** The loudness of the voice, from 0 to 1. */
  levelRef?: Cell<number>;
  /** The voice that moves the mouth, in place of the audible one. */
  bandsRef?: Cell<SpeechSample | null>;
  debugRef?: Cell<FaceReadout | null>;
  visemeSubstitutions?: VisemeSubstitutions;
  /** Whether the head turns and the eyes look around. */
  life?: boolean;
  onStatus?: (status: AvatarStatus) => void;
  onPack?: (pack: FacepackManifest) => void;
  className?: string;
  style?: CSSProperties;
}

/** A companion's drawn face. It blinks, speaks, looks around and shows emotions. */
export function FacepackView(props: FacepackViewProps) {
  const { characterId, source, packId, levelRef, bandsRef, className = '', style } = props;
  const [hasGl, setHasGl] = useState(true);
  const life = props.life === true && hasGl;
  const host = useRef<HTMLDivElement>(null);
  const latest = useRef(props);
  const loop = useRef<FrameLoop>(undefined);

  // Draw a frame, because any property may have changed.
  useLayoutEffect(() => {
    latest.current = props;
    loop.current?.resume();
  });

  useEffect(() => {
    if (!host.current) return;
    const end = new AbortController();
    const reportStatus = (status: AvatarStatus) => {
      if (!end.signal.aborted) latest.current.onStatus?.(status);
    };
    const { visemeSubstitutions, debugRef } = latest.current;
    reportStatus('loading');
    showFace(
      host.current,
      {
        characterId,
        source,
        packId,
        life,
        level: levelRef,
        bands: bandsRef,
        debug: debugRef,
        substitutions: visemeSubstitutions,
        inputs: () => latest.current,
        onPack: (pack) => latest.current.onPack?.(pack),
        onLost: () => setHasGl(false),
      },
      end.signal,
    ).then(
      (shown) => {
        loop.current = shown;
        reportStatus('ready');
      },
      (error) => {
        if (end.signal.aborted) return;
        console.warn('[FacepackView] load failed', error);
        reportStatus('error');
      },
    );
    return () => end.abort();
  }, [characterId, source, packId, levelRef, bandsRef, life]);

  return <div ref={host} className={`${styles.face} ${className}`} style={style} />;
}
