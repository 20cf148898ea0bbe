import { type PointerEvent, useRef, useState } from 'react';
import { AvatarView } from '../../src/renderer/src/avatar/model/AvatarView';
import type { AvatarStatus } from '../../src/renderer/src/avatar/status';
import { Seg } from '../../src/renderer/src/components/Seg';
import { Toggle } from '../../src/renderer/src/components/Toggle';
import { EMOTIONS, type Emotion } from '../../src/shared/faces/emotions';
import { moveCursor, type Sample, wear } from './avatars/samples';
import styles from './KitPage.module.css';

/** Avatars that users import. They look at the pointer. */
export function Avatars() {
  const [speaking, setSpeaking] = useState(false);
  const [star, setStar] = useState(false);
  const [emotion, setEmotion] = useState<Emotion | 'none'>('none');
  const [fps, setFps] = useState('60');
  const shared = { speaking, emotion: emotion === 'none' ? null : emotion, fps: Number(fps) };
  return (
    <>
      <p>
        <Toggle aria-label="Speaks" on={speaking} onChange={setSpeaking} /> speaks{' '}
        <Toggle
          aria-label="Wears a star"
          on={star}
          onChange={(on) => {
            setStar(on);
            void wear('live2d', 'Star', on);
          }}
        />{' '}
        wears a star
      </p>
      <Seg
        aria-label="Emotion"
        value={emotion}
        options={['none', ...EMOTIONS].map((value) => ({ value, label: value }))}
        onChange={(value) => setEmotion(value as Emotion | 'none')}
      />
      <Seg
        aria-label="Frames in a second"
        value={fps}
        options={['0', '15', '30', '60'].map((value) => ({ value, label: value }))}
        onChange={setFps}
      />
      <div className={styles.avatars}>
        <Avatar id="live2d" {...shared} />
        <Avatar id="rig" {...shared} />
      </div>
    </>
  );
}

function Avatar({
  id,
  ...shared
}: {
  id: Sample;
  speaking: boolean;
  emotion: Emotion | null;
  fps: number;
}) {
  const [status, setStatus] = useState<AvatarStatus>();
  const box = useRef<HTMLElement>(null);
  const look = ({ clientX, clientY }: PointerEvent) => {
    const { left, top, width, height } = box.current?.getBoundingClientRect() ?? new DOMRect();
    moveCursor({
      x: ((clientX - left) / width) * 2 - 1,
      y: 1 - ((clientY - top) / height) * 2,
    });
  };
  return (
    <figure ref={box} onPointerMove={look} data-status={status}>
      <AvatarView characterId={id} className={styles.avatar} onStatus={setStatus} {...shared} />
      <figcaption>
        {id}: {status}
      </figcaption>
    </figure>
  );
}
