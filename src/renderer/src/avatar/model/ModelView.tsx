import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { type Emotion, resolveEmotionExpression } from '#shared/faces/emotions';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { clamp } from '#shared/numbers';
import { kez } from '../../link/kez';
import { type FrameLoop, frameLoop } from '../frameLoop';
import { openSenses } from '../senses';
import type { AvatarStatus } from '../status';
import { LineExpression } from './LineExpression';
import { Mouth } from './Mouth';
import type { Camera, Model, StoredModel } from './model';

/** After a pause the model goes on where it was. */
const MAX_STEP_MS = 100;

export interface ModelViewProps {
  characterId: string;
  speaking?: boolean;
  /** How loud she speaks, from 0 to 1; below 0 or without a value it isn't known. */
  levelRef?: RefObject<number | null | undefined>;
  emotion?: Emotion | null;
  camera?: Camera | null;
  className?: string;
  onStatus?: (status: AvatarStatus) => void;
  /** The most frames in a second; 0 stands still. */
  fps?: number;
}

/** Draws a stored model for as long as it is the same one. */
export function ModelView({ manifest, ...view }: ModelViewProps & { manifest: AvatarManifest }) {
  const { characterId, speaking = false, emotion, className, fps } = view;
  const host = useRef<HTMLDivElement>(null);
  const open = useRef<{ model: Model; loop: FrameLoop; line: LineExpression }>(undefined);

  const now = useEffectEvent(() => ({ ...view, speaking, manifest }));
  const reportStatus = useEffectEvent((status: AvatarStatus) => view.onStatus?.(status));
  const start = useEffectEvent((box: HTMLElement, model: Model) => {
    const line = new LineExpression((feeling) => {
      if (!feeling) model.express?.(null);
      else model.express?.(resolveEmotionExpression(now().manifest.emotions, feeling) ?? null);
    });
    const senses = openSenses(characterId);
    const mouth = new Mouth();
    let last = performance.now();
    const loop = frameLoop(
      box,
      () => now().fps,
      (at) => {
        const { camera = null, levelRef, ...acting } = now();
        const dt = clamp(at - last, 0, MAX_STEP_MS);
        last = at;
        const cursor = senses.cursor();
        model.draw(at, dt, {
          speaking: acting.speaking,
          mouth: mouth.update(dt, acting.speaking, levelRef?.current),
          cursor: cursor ? { x: cursor.x * 0.75, y: cursor.y * -0.6 } : null,
          camera,
        });
        return 0;
      },
    );
    open.current = { model, loop, line };
    // It may have changed while the model was loading.
    model.wear?.(now().manifest);
    line.update(emotion, speaking);
    return () => {
      open.current = undefined;
      loop.stop();
      senses.end();
      line.end();
      model.dispose();
    };
  });

  useEffect(() => {
    const box = host.current;
    if (!box) return;
    let isClosed = false;
    let end: (() => void) | undefined;
    reportStatus('loading');
    openModel(box, characterId, now().manifest).then(
      (model) => {
        if (isClosed) return model.dispose();
        end = start(box, model);
        reportStatus('ready');
      },
      (error) => {
        if (isClosed) return;
        console.error('an avatar could not be shown:', error);
        reportStatus('error');
      },
    );
    return () => {
      isClosed = true;
      end?.();
    };
  }, [characterId]);

  useEffect(() => open.current?.model.wear?.(manifest), [manifest]);
  useEffect(() => open.current?.line.update(emotion, speaking), [emotion, speaking]);
  useEffect(() => {
    if (fps !== 0) open.current?.loop.resume();
  }, [fps]);

  return <div ref={host} className={className} />;
}

/** What draws a model is large, and loads with the first one of its kind. */
async function openModel(
  host: HTMLElement,
  characterId: string,
  manifest: AvatarManifest,
): Promise<Model> {
  const files = await kez.avatarModelFiles(characterId);
  if (files.length === 0) throw new Error('no avatar model');
  const stored: StoredModel = { manifest, files };
  if (manifest.kind === 'rig') return (await import('./rig/RigModel')).openRig(host, stored);
  await (await import('./live2d/core')).loadCore();
  return (await import('./live2d/Live2DModel')).openLive2D(host, stored);
}
