import { useEffect, useState } from 'react';
import type { FacepackInfo } from '#shared/faces/pack';
import { Button } from '../components/Button';
import { Row } from '../components/Row';
import { kez } from '../link/kez';

/** Opens the face packs of a development run. Only for developers, and so not translated. */
export function FacepackDevRow() {
  const [info, setInfo] = useState<FacepackInfo>();
  useEffect(() => {
    kez.facepackInfo().then(setInfo, () => {});
  }, []);
  if (!info?.enabled) return null;
  const credits = info.packs
    .filter(({ attribution }) => attribution.length > 0)
    .map(({ id, character, attribution }) => (
      <div key={id}>
        {character} face: {attribution.join(' ')}
      </div>
    ));
  return (
    <Row label="Face preview (dev)" hint={credits.length > 0 && credits}>
      <Button
        kind="secondary"
        size="sm"
        aria-label="Open: Face preview (dev)"
        onClick={() => void kez.facepackOpenPreview().catch(() => {})}
      >
        Open
      </Button>
    </Row>
  );
}
