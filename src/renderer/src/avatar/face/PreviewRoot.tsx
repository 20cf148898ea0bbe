import { type PointerEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { type FacepackInfo, type FacepackManifest, posesOf } from '#shared/faces/pack';
import { Row } from '../../components/Row';
import { Select } from '../../components/Select';
import { Slider } from '../../components/Slider';
import { TextButton } from '../../components/TextButton';
import { Toggle } from '../../components/Toggle';
import { kez } from '../../link/kez';
import type { Point } from '../idle/gaze';
import { FacepackView } from './FacepackView';
import styles from './PreviewRoot.module.css';
import type { Cell, FaceReadout } from './scene';

const NO_PINNED_POSE = 'by herself';

/** A preview of face packs for their artists, in development runs. */
export function Root() {
  const [info, setInfo] = useState<FacepackInfo>();
  const [packId, setPackId] = useState<string>();
  useEffect(() => {
    kez.facepackInfo().then((found) => {
      setInfo(found);
      setPackId(found.packs[0]?.id);
    });
  }, []);
  if (!info) return null;
  if (!packId)
    return <p className={styles.empty}>KEZ_FACEPACK_DIR names no folder with face packs.</p>;
  const packs = info.packs.map(({ id, character }) => ({ value: id, label: character }));
  return (
    <Preview key={packId} packId={packId}>
      <Row label="Pack">
        <Select aria-label="Pack" value={packId} options={packs} onChange={setPackId} />
      </Row>
    </Preview>
  );
}

function Preview({ packId, children }: { packId: string; children: ReactNode }) {
  const [pack, setPack] = useState<FacepackManifest | null>(null);
  const [cue, setCue] = useState({ expression: 'neutral', expressionSeq: 0 });
  const [pose, setPose] = useState(NO_PINNED_POSE);
  const [zoom, setZoom] = useState(1);
  const [pointer, setPointer] = useState<Point[]>([]);
  const [switches, setSwitches] = useState({
    speaking: false,
    life: true,
    decay: true,
    overlays: true,
  });
  const readout = useReadout();
  useEffect(() => {
    kez.facepackManifest(packId).then(setPack);
    return kez.onFaceCue(async ({ characterId, expression }) => {
      if ((await kez.facepackForCharacter(characterId)) !== packId) return;
      setCue(({ expressionSeq }) => ({ expression, expressionSeq: expressionSeq + 1 }));
    });
  }, [packId]);

  const lookAt = ({ clientX, clientY, currentTarget }: PointerEvent) => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    setPointer([{ x: ((clientX - left) / width) * 2 - 1, y: ((clientY - top) / height) * 2 - 1 }]);
  };
  const toggle = (label: string, name: keyof typeof switches) => (
    <Row label={label}>
      <Toggle
        aria-label={label}
        on={switches[name]}
        onChange={(on) => setSwitches({ ...switches, [name]: on })}
      />
    </Row>
  );
  const expressions = Object.keys(pack?.expressions ?? {});
  const poses = [NO_PINNED_POSE, ...(pack ? posesOf(pack, cue.expression) : [])];
  return (
    <main className={styles.preview}>
      <div className={styles.stage} onPointerMove={lookAt}>
        <FacepackView
          className={styles.face ?? ''}
          characterId=""
          packId={packId}
          debugRef={readout.cell}
          interests={pointer}
          {...cue}
          {...switches}
          {...(pose !== NO_PINNED_POSE && { pose })}
          {...(zoom !== 1 && { camera: { zoom, x: 0, y: 0 } })}
        />
      </div>
      <div className={styles.panel}>
        {children}
        <div className={styles.expressions}>
          {expressions.map((expression) => (
            <TextButton
              key={expression}
              aria-pressed={expression === cue.expression}
              onClick={() => setCue({ expression, expressionSeq: cue.expressionSeq + 1 })}
            >
              {expression}
            </TextButton>
          ))}
        </div>
        {toggle('Speaks', 'speaking')}
        {toggle('Looks around', 'life')}
        {toggle('Calms down by herself', 'decay')}
        {toggle('Overlays', 'overlays')}
        <Row label="Pose">
          <Select
            aria-label="Pose"
            value={pose}
            options={poses.map((value) => ({ value, label: value }))}
            onChange={setPose}
          />
        </Row>
        <Row label="Zoom">
          <Slider label="Zoom" min={0.5} max={3} step={0.1} value={zoom} onChange={setZoom} />
        </Row>
        <output ref={readout.output} className={styles.readout} />
      </div>
    </main>
  );
}

/** Returns a cell that displays the values which a face writes into it. */
function useReadout() {
  const output = useRef<HTMLOutputElement>(null);
  const [cell] = useState<Cell<FaceReadout | null>>(() => ({
    get current(): FaceReadout | null {
      return null;
    },
    set current(now: FaceReadout | null) {
      if (!output.current || !now) return;
      const { expression, pose, eye, viseme, fading, level } = now;
      const parts = [
        expression,
        pose,
        `eyes ${eye}`,
        `mouth ${viseme}`,
        `level ${level.toFixed(2)}`,
      ];
      const text = parts.concat(fading ? 'fading' : []).join(' · ');
      if (output.current.textContent !== text) output.current.textContent = text;
    },
  }));
  return { output, cell };
}
