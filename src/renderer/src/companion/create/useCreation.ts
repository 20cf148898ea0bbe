import { useEffect, useRef, useState } from 'react';
import { DAILY_LIMIT } from '#shared/failureTexts';
import { errorMessageOf } from '#shared/ipc/rejection';
import { useIsUnmounted } from '../../components/useIsUnmounted';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { useUser } from '../../stores/authStore';
import { refreshCharacter } from '../../stores/dataStore';
import { draftOf, keepDraft } from '../../stores/drafts';
import { useUiStore } from '../../stores/uiStore';
import { useReport } from '../../stores/useReport';
import { useExpansion } from '../expansion/useExpansion';
import type { KnowledgeText } from '../knowledge/KnowledgeDropZone';
import { type Answers, addKnowledge, newCompanion, saveChoices, UNANSWERED } from './answers';

/** The steps in order. Those after "persona" change a companion who is already stored. */
const STEPS = [
  'import',
  'name',
  'persona',
  'portrait',
  'skin',
  'voice',
  'visibility',
  'description',
] as const;
export type Step = (typeof STEPS)[number];

/** Returns the steps that this companion needs. */
const stepsOf = (importFirst: boolean, hasAccount: boolean, { visibility }: Answers) =>
  STEPS.filter((step) => {
    if (step === 'import') return importFirst;
    if (step === 'visibility') return hasAccount;
    if (step === 'description') return hasAccount && visibility !== 'private';
    return true;
  });

/** Answers from which a companion is being created. */
const inCreation = new WeakSet<Answers>();

/** Returns the key of unfinished answers, or one for new answers. */
function openDraft(importFirst: boolean): string {
  const first = importFirst ? 'new companion:import' : 'new companion';
  // The user may begin another companion while one is being created.
  const free = [first, `${first} 2`].filter(
    (key) => !inCreation.has(draftOf<Answers>(key) ?? UNANSWERED),
  );
  return free.find((key) => draftOf(key)) ?? free[0] ?? first;
}

/** Collects the answers about a new companion, and creates her. */
export function useCreation(importFirst: boolean) {
  const t = useT();
  const user = useUser();
  const { progress, expand } = useExpansion();
  const [step, setStep] = useState<Step>(importFirst ? 'import' : 'name');
  const [draftKey] = useState(() => openDraft(importFirst));
  const [answers, setAnswers] = useState(() => draftOf<Answers>(draftKey) ?? UNANSWERED);
  /** Set as soon as her creation begins. */
  const [id, setId] = useState<string | null>(null);
  const [isStored, setStored] = useState(false);
  const [busy, setBusy] = useState(false);
  const [status, setStatus] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);

  // Keep the answers until she is stored.
  useEffect(() => {
    if (id === null && answers !== UNANSWERED) keepDraft(draftKey, answers);
  }, [draftKey, answers, id]);

  // Once she is stored, an unfinished description or voice waits on her page.
  const { description, voice } = answers;
  const name = answers.name.trim();
  useEffect(() => {
    if (!isStored || !description) return;
    keepDraft(`${id}:about`, { draft: { name, description }, base: { name, description: '' } });
  }, [id, isStored, name, description]);
  useEffect(() => {
    if (!isStored || voice === UNANSWERED.voice) return;
    keepDraft(`${id}:voice`, { draft: voice, base: UNANSWERED.voice });
  }, [id, isStored, voice]);

  /** The hash of the generated skin, to recognise one that the user has chosen. */
  const paintedSkin = useRef<string | null>(null);

  // Don't navigate or open a dialog after the user has left.
  const isUnmounted = useIsUnmounted();
  const report = useReport(setError, t('Failed to save.'));

  const steps = stepsOf(importFirst, user !== null, answers);
  const at = steps.indexOf(step);
  const isFirstChange = steps[at - 1] === 'persona';

  /** Shows the next question, or after the last one the new companion's page. */
  async function openNextStep(companionId = id): Promise<void> {
    const next = steps[at + 1];
    if (next) setStep(next);
    else if (companionId) await finish(companionId);
  }

  function back(): void {
    const before = steps[at - 1];
    if (before) setStep(before);
    else useUiStore.getState().navigate({ kind: importFirst ? 'awaken' : 'home' });
  }

  /** Stores the companion as private, and then her knowledge. */
  async function create(compact = false): Promise<void> {
    if (isStored) return openNextStep();
    setError(null);
    setBusy(true);
    const companion = newCompanion(answers);
    setId(companion.id);
    inCreation.add(answers);
    try {
      await (answers.expand
        ? expand((expansionRequestId) => save(companion, { expansionRequestId }))
        : save(companion, { skipExpansion: true }));
    } catch (failure) {
      inCreation.delete(answers);
      setId(null);
      setBusy(false);
      showFailure(failure);
      return;
    }
    // The user may have begun another companion since.
    if (draftOf(draftKey) === answers) keepDraft(draftKey, null);
    await refreshCharacter(companion.id);
    setStored(true);
    const trouble = await addKnowledge(companion.id, answers.files, compact, setStatus);
    setStatus(null);
    if (trouble) report(trouble);
    setBusy(false);
    // Show an error with the next question, or stay here if there is none.
    if (!trouble || steps[at + 1]) await openNextStep(companion.id);
  }

  function showFailure(failure: unknown): void {
    if (errorMessageOf(failure).includes(DAILY_LIMIT) && !isUnmounted.current) {
      // The answers are kept for tomorrow.
      useUiStore.getState().openModal({ kind: 'creation-limit' });
      return;
    }
    // Small models often fail at this task.
    const unwritten = t(
      "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.",
    );
    report(userFacingError(failure, answers.expand ? unwritten : undefined));
  }

  async function finish(companionId: string): Promise<void> {
    setError(null);
    setBusy(true);
    try {
      await saveChoices(companionId, answers);
      for (const section of ['about', 'voice']) keepDraft(`${companionId}:${section}`, null);
      const { navigate } = useUiStore.getState();
      if (!isUnmounted.current) navigate({ kind: 'character', characterId: companionId });
    } catch (failure) {
      report(userFacingError(failure));
    }
    setBusy(false);
  }

  return {
    step,
    /** The import comes before the first question, and isn't counted as a step. */
    stepCount: steps.length - (importFirst ? 1 : 0),
    isLast: at === steps.length - 1,
    currentStep: Math.max(0, at - (importFirst ? 1 : 0)),
    answers,
    answer: (change: Partial<Answers>) => setAnswers((before) => ({ ...before, ...change })),
    addFile: (file: KnowledgeText) =>
      setAnswers((before) => ({ ...before, files: [...before.files, file] })),
    removeFile: (file: KnowledgeText) =>
      setAnswers((before) => ({ ...before, files: before.files.filter((each) => each !== file) })),
    id,
    isStored,
    paintedSkin,
    busy,
    progress,
    status,
    error,
    openNextStep: () => openNextStep(),
    create,
    back,
    /** Once her name and persona are stored, only her page can change them. */
    backDisabled: busy || (isStored && (step === 'persona' || isFirstChange)),
  };
}
export type Creation = ReturnType<typeof useCreation>;

const save = (...args: Parameters<typeof kez.saveCharacter>) =>
  inProfile(kez.saveCharacter(...args));
