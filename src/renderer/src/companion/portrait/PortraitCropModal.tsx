import { type KeyboardEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { Slider } from '../../components/Slider';
import { useT } from '../../i18n/lang';
import {
  type Crop,
  clampCrop,
  cutOut,
  drawCrop,
  FRAME_DIMS,
  MAX_ZOOM,
  type Shape,
  WHOLE,
} from './crop';
import styles from './PortraitCropModal.module.css';

const ZOOM_PER_PIXEL = 0.0022;
const KEY_STEP = 12;
const MOVES: Partial<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [-KEY_STEP, 0],
  ArrowRight: [KEY_STEP, 0],
  ArrowUp: [0, -KEY_STEP],
  ArrowDown: [0, KEY_STEP],
};

interface PortraitCropModalProps {
  image: ImageBitmap;
  shape?: Shape;
  busy?: boolean;
  onCancel: () => void;
  onConfirm: (picture: OffscreenCanvas) => void;
}

export function PortraitCropModal({
  image,
  shape = 'card',
  busy = false,
  onCancel,
  onConfirm,
}: PortraitCropModalProps) {
  const t = useT();
  const frame = FRAME_DIMS[shape];
  const [crop, setCrop] = useState<Crop>(WHOLE);
  const stage = useRef<HTMLCanvasElement>(null);
  const dragStart = useRef({ x: 0, y: 0 });

  const change = (to: (before: Crop) => Partial<Crop>) => {
    if (!busy) setCrop((before) => clampCrop(image, frame, { ...before, ...to(before) }));
  };
  const moveBy = (right: number, down: number) =>
    change(({ x, y }) => ({ x: x + right, y: y + down }));

  useEffect(() => {
    if (stage.current) drawCrop(stage.current, image, frame, crop);
  }, [image, frame, crop]);

  const drag = ({ currentTarget, pointerId, clientX, clientY }: PointerEvent<Element>) => {
    if (!currentTarget.hasPointerCapture(pointerId)) return;
    const { x, y } = dragStart.current;
    dragStart.current = { x: clientX, y: clientY };
    // The stage is smaller in a low window, so convert the distance.
    const scale = frame.width / currentTarget.clientWidth;
    moveBy((clientX - x) * scale, (clientY - y) * scale);
  };
  const press = (event: KeyboardEvent) => {
    const move = MOVES[event.key];
    if (!move) return;
    event.preventDefault();
    moveBy(...move);
  };

  return (
    <ModalShell
      title={t('Crop your image')}
      width={frame.width + 112}
      tier="stacked"
      onClose={busy ? undefined : onCancel}
    >
      <p className={styles.hint}>{t('Drag to reposition. Scroll or use the slider to zoom.')}</p>
      <div
        className={styles.frame}
        data-shape={shape}
        style={{ aspectRatio: `${frame.width} / ${frame.height}`, maxWidth: frame.width }}
      >
        <canvas
          ref={stage}
          width={frame.width * 2}
          height={frame.height * 2}
          role="img"
          aria-label={t('Your image. Move it with the arrow keys.')}
          tabIndex={0}
          onPointerDown={({ currentTarget, pointerId, clientX: x, clientY: y }) => {
            currentTarget.setPointerCapture(pointerId);
            dragStart.current = { x, y };
          }}
          onPointerMove={drag}
          onWheel={({ deltaY }) => change(({ zoom }) => ({ zoom: zoom - deltaY * ZOOM_PER_PIXEL }))}
          onKeyDown={press}
        />
      </div>
      <div className={styles.zoom}>
        <Slider
          label={t('Zoom')}
          min={1}
          max={MAX_ZOOM}
          step={0.01}
          value={crop.zoom}
          disabled={busy}
          onChange={(zoom) => change(() => ({ zoom }))}
        />
      </div>
      <ModalFooter>
        <Button kind="quiet" disabled={busy} onClick={onCancel}>
          {t('Cancel')}
        </Button>
        <Button
          kind="accent"
          aria-disabled={busy}
          onClick={() => onConfirm(cutOut(image, frame, crop))}
        >
          {busy ? t('Working…') : t('Use photo')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
