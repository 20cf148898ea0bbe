import { type PointerEvent, useEffect, useRef, useState, type WheelEvent } from 'react';
import type { OverlayCamera, OverlayParticipant } from '#shared/calls';
import { clamp } from '#shared/numbers';
import { AvatarView } from '../../avatar/model/AvatarView';
import { useManifest } from '../../avatar/useManifest';
import { PixelPortrait } from '../../components/PixelPortrait';
import { kez } from '../../link/kez';
import { followDrag } from './drag';
import styles from './OverlayTile.module.css';

const NO_CAMERA: OverlayCamera = { zoom: 1, x: 0, y: 0 };
const ZOOM_ENDS_MS = 350;

interface OverlayTileProps {
  participant: OverlayParticipant;
  camera: OverlayCamera | undefined;
  isEditing: boolean;
}

/** A companion in the overlay: her model if she has one, otherwise her portrait. */
export function OverlayTile({ participant, camera = NO_CAMERA, isEditing }: OverlayTileProps) {
  const { id, name, portrait, speaking, frame, alwaysBright, live2d, emotion } = participant;
  const model = useManifest(id);
  /** The model that failed to load. A newer one gets another try. */
  const [broken, setBroken] = useState<string | null>(null);
  const level = useRef<number>(-1);
  const tile = useRef<HTMLDivElement>(null);
  useEffect(
    () =>
      kez.onAvatarOverlayLevel((update) => {
        if (update.id !== id) return;
        level.current = update.level;
        tile.current?.style.setProperty('--level', update.level.toFixed(2));
      }),
    [id],
  );
  const framing = useFraming(id, camera);

  if (live2d && model !== null && model?.importedAt !== broken) {
    return (
      <div
        ref={tile}
        className={styles.figure}
        title={name}
        {...(isEditing && framing.pointerHandlers)}
      >
        <AvatarView
          characterId={id}
          levelRef={level}
          speaking={speaking}
          emotion={emotion}
          camera={framing.camera}
          fps={30}
          onStatus={(status) => status === 'error' && model && setBroken(model.importedAt)}
        />
      </div>
    );
  }
  return (
    <div className={styles.place} title={name}>
      <div
        ref={tile}
        className={styles.picture}
        data-square={frame === 'square' || undefined}
        data-speaking={speaking || undefined}
        data-bright={alwaysBright || undefined}
      >
        <PixelPortrait seed={id + name} portraitImage={portrait} size={256} aria-hidden />
      </div>
    </div>
  );
}

/** Lets the user zoom and move a figure in its tile. */
function useFraming(id: string, stored: OverlayCamera) {
  const [draft, setDraft] = useState<OverlayCamera | null>(null);
  const wheel = useRef<ReturnType<typeof setTimeout>>(undefined);
  const camera = draft ?? stored;

  function change(next: OverlayCamera, isFinal: boolean) {
    setDraft(isFinal ? null : next);
    void kez.avatarOverlayCamera({ id, ...next, commit: isFinal });
  }
  const pointerHandlers = {
    onWheel({ deltaY }: WheelEvent) {
      const next = { ...camera, zoom: clamp(camera.zoom * Math.exp(-deltaY * 0.002), 0.5, 8) };
      clearTimeout(wheel.current);
      change(next, false);
      wheel.current = setTimeout(() => change(next, true), ZOOM_ENDS_MS);
    },
    onPointerDown(event: PointerEvent<HTMLElement>) {
      clearTimeout(wheel.current);
      const { clientHeight } = event.currentTarget;
      const pan = (isFinal: boolean) => (dx: number, dy: number) =>
        change(
          {
            zoom: camera.zoom,
            x: clamp(camera.x + dx / clientHeight, -1.5, 1.5),
            y: clamp(camera.y + dy / clientHeight, -1.5, 1.5),
          },
          isFinal,
        );
      followDrag(event, { onMove: pan(false), onEnd: pan(true) });
    },
  };
  return { camera, pointerHandlers };
}
