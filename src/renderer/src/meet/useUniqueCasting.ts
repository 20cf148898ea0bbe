import { useEffect, useRef, useState } from 'react';
import type {
  CompanionGender,
  CreationFailure,
  CreationResult,
  CreationStage,
} from '#shared/creation';
import { t } from '../i18n/lang';
import { withLabel } from '../i18n/sentences';
import { kez } from '../link/kez';
import { refreshCharacter } from '../stores/dataStore';
import { useReport } from '../stores/useReport';
import { CAST_ERROR_COPY } from './castErrorCopy';

/** Each stage's share of the progress bar, in order. */
const STAGE_WEIGHT = { sheet: 30, portrait: 20, skin: 10, persona: 30, saving: 10 } as const;
const STAGES = Object.keys(STAGE_WEIGHT) as CreationStage[];

/** During a stage, the bar fills at most this share of the stage's part. */
const MAX_STAGE_SHARE = 0.9;
const PROGRESS_TICK_MS = 200;
const PROGRESS_RATE = 0.05;

type Statuses = Partial<Record<CreationStage, 'start' | 'done' | 'error'>>;

interface Casting {
  statuses: Statuses;
  characterId: string | null;
  failure: { code: CreationFailure; message: string } | null;
}

const BEGINNING: Casting = { statuses: {}, characterId: null, failure: null };

const weightOf = (stages: CreationStage[]) =>
  stages.reduce((sum, stage) => sum + STAGE_WEIGHT[stage], 0);

/** Creates a companion as soon as `gender` is known, and follows the progress. */
export function useUniqueCasting(gender: CompanionGender | null) {
  const [attempt, setAttempt] = useState(0);
  const [casting, setCasting] = useState(BEGINNING);
  const { statuses, characterId, failure } = casting;
  // The user may leave for a companion on the desktop. Until then, `failure` is shown.
  const reportLate = useReport(() => {});

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt is a new request
  useEffect(() => {
    if (!gender) return;
    const requestId = crypto.randomUUID();
    let isCancelled = false;
    const change = (next: (now: Casting) => Casting) => {
      if (!isCancelled) setCasting(next);
    };
    setCasting(BEGINNING);
    const stop = kez.onGenProgress(({ requestId: progressId, stage, status }) => {
      if (progressId !== requestId) return;
      change((now) => ({ ...now, statuses: { ...now.statuses, [stage]: status } }));
    });
    const settle = (result: CreationResult) => {
      if (result.ok) {
        const { characterId } = result;
        void refreshCharacter(characterId);
        return change((now) => ({ ...now, characterId }));
      }
      const { code, message } = result;
      change((now) => ({ ...now, failure: { code, message } }));
      reportLate(withLabel(t('Meet my companion'), t(CAST_ERROR_COPY[code].body)));
    };
    kez
      .generateUnique({ requestId, gender })
      .then(settle, ({ message }: Error) =>
        settle({ ok: false, code: 'generation_failed', message }),
      );
    return () => {
      isCancelled = true;
      stop();
    };
  }, [gender, attempt]);

  const settled = weightOf(STAGES.filter((it) => statuses[it] && statuses[it] !== 'start'));
  const begun = weightOf(STAGES.filter((it) => statuses[it] === 'start'));
  return {
    percent: useSmoothProgress(attempt, settled, settled + MAX_STAGE_SHARE * begun),
    stage:
      STAGES.find((it) => statuses[it] === 'start') ??
      STAGES.find((it) => !statuses[it]) ??
      ('saving' as const),
    portraitFailed: statuses.portrait === 'error',
    skinFailed: statuses.skin === 'error',
    characterId,
    failure,
    retry: () => setAttempt((count) => count + 1),
  };
}

/** Returns a progress that keeps moving during a stage, and never goes back. */
function useSmoothProgress(attempt: number, floor: number, ceiling: number): number {
  const shown = useRef({ attempt, value: 0 });
  const [, draw] = useState(0);
  if (shown.current.attempt !== attempt) shown.current = { attempt, value: 0 };
  shown.current.value = Math.max(shown.current.value, floor);
  useEffect(() => {
    if (ceiling <= floor) return;
    const timer = setInterval(() => {
      const { value } = shown.current;
      shown.current.value = Math.max(value, value + (ceiling - value) * PROGRESS_RATE);
      draw(shown.current.value);
    }, PROGRESS_TICK_MS);
    return () => clearInterval(timer);
  }, [floor, ceiling]);
  return Math.round(shown.current.value);
}
