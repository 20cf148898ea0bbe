import { useEffect, useEffectEvent, useState } from 'react';
import type { AnimaShownKind } from '#shared/faces/anima';
import { kez } from '../../link/kez';
import { type Figure, type FigureSources, isSameFigure, resolveKind } from './resolveKind';

const NONE: ReadonlySet<AnimaShownKind> = new Set();

/**
 * Returns the companion's figure, and a function to report that its kind failed. The next best
 * figure then replaces it.
 */
export function useFigure(
  { characterId, use, facepack, portraitUrl }: FigureSources,
  onKind: ((kind: AnimaShownKind) => void) | undefined,
): [Figure | undefined, (failed: AnimaShownKind) => void] {
  const [figure, setFigure] = useState<Figure>();
  const [failed, setFailed] = useState(NONE);
  const [revision, setRevision] = useState(0);
  const reportKind = useEffectEvent((kind: AnimaShownKind) => onKind?.(kind));

  // biome-ignore lint/correctness/useExhaustiveDependencies: failed kinds may work with other sources
  useEffect(() => setFailed(NONE), [characterId, use, facepack, portraitUrl]);
  useEffect(
    () =>
      kez.onAvatarManifest((change) => {
        if (change.characterId !== characterId) return;
        setFailed(NONE);
        setRevision((last) => last + 1);
      }),
    [characterId],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs again after each change of the model
  useEffect(() => {
    let isLatest = true;
    resolveKind({ characterId, use, facepack, portraitUrl }, failed).then((found) => {
      if (isLatest) setFigure((last) => (isSameFigure(last, found) ? last : found));
    });
    return () => {
      isLatest = false;
    };
  }, [characterId, use, facepack, portraitUrl, failed, revision]);
  useEffect(() => {
    if (!figure) return;
    reportKind(figure.kind);
    kez.kezlinkAnimaShown(characterId, figure.kind);
  }, [characterId, figure]);

  return [figure, (kind) => setFailed((last) => new Set([...last, kind]))];
}
