import { useEffect, useRef, useState } from 'react';
import type { Character } from '#shared/character';
import { errorMessageOf } from '#shared/ipc/rejection';
import { userFacingDetail, userFacingError } from '../../errors/userFacingError';
import { uiLanguage, useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { useUser } from '../../stores/authStore';
import { refreshCharacter } from '../../stores/dataStore';
import { useUiStore } from '../../stores/uiStore';
import { keptDraft } from '../editing/keptDrafts';
import { updateStoredCharacter } from '../editing/saveQueue';
import { useExpansion } from '../expansion/useExpansion';
import type { KnowledgeText } from '../knowledge/KnowledgeDropZone';
import { type VoiceDraft, withVoice } from '../voice/voiceDraft';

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

interface Answers {
  name: string;
  source: string;
  /** Whether the model expands the persona. Otherwise it is stored as typed. */
  expand: boolean;
  files: readonly KnowledgeText[];
  visibility: 'public' | 'private' | null;
  description: string;
  voice: VoiceDraft;
}

const UNANSWERED: Answers = {
  name: '',
  source: '',
  expand: true,
  files: [],
  visibility: null,
  description: '',
  voice: {
    voiceId: null,
    ownName: null,
    ownGender: null,
    isLibrary: false,
    voiceShared: null,
    pitch: undefined,
    calmness: undefined,
  },
};

/** Collects the answers about a new companion, and creates her. */
export function useCreation(importFirst: boolean) {
  const t = useT();
  const user = useUser();
  const { progress, expand } = useExpansion();
  const [step, setStep] = useState<Step>(importFirst ? 'import' : 'name');
  const [kept] = useState(() => keptDraft('nobody yet', importFirst ? 'import' : 'create'));
  const [answers, setAnswers] = useState((kept.draft as Answers | null) ?? UNANSWERED);
  /** Set as soon as her creation begins. */
  const [id, setId] = useState<string | null>(null);
  const [isStored, setStored] = useState(false);
  const [busy, setBusy] = useState(false);
  const [status, setStatus] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);

  // Keep the answers if the user leaves before she is created.
  useEffect(() => {
    if (id === null) kept.draft = answers;
  }, [kept, answers, id]);

  /** The hash of the generated skin, to recognise one that the user has chosen. */
  const paintedSkin = useRef<string | null>(null);

  // Don't navigate or open a dialog after the user has left.
  const isUnmounted = useRef(false);
  useEffect(() => {
    isUnmounted.current = false;
    return () => {
      isUnmounted.current = true;
    };
  }, []);

  const steps = STEPS.filter((each) => {
    if (each === 'import') return importFirst;
    if (each === 'visibility') return user !== null;
    if (each === 'description') return user !== null && answers.visibility !== 'private';
    return true;
  });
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
    kept.draft = null;
    try {
      await (answers.expand
        ? expand((expansionRequestId) => save(companion, { expansionRequestId }))
        : save(companion, { skipExpansion: true }));
    } catch (failure) {
      kept.draft = answers;
      setId(null);
      setBusy(false);
      // At the daily limit, keep the answers for tomorrow.
      if (!errorMessageOf(failure).includes('daily_limit_reached')) {
        // Small models often fail at this task.
        const unwritten = t(
          "The AI couldn't build on what you wrote. Try again, or turn off “Expand my prompt”.",
        );
        setError(userFacingError(failure, answers.expand ? unwritten : undefined));
      } else if (!isUnmounted.current) useUiStore.getState().openModal({ kind: 'creation-limit' });
      return;
    }
    await refreshCharacter(companion.id);
    setStored(true);
    const trouble = await addKnowledge(companion.id, compact);
    setError(trouble);
    setBusy(false);
    // Show an error with the next question, or stay here if there is none.
    if (!trouble || steps[at + 1]) await openNextStep(companion.id);
  }

  async function addKnowledge(companionId: string, compact: boolean): Promise<string | null> {
    if (!answers.files.length) return null;
    setStatus(t('Saving knowledge…'));
    try {
      for (const file of answers.files) {
        await inProfile(kez.knowledgeAdd(companionId, { ...file, source: 'upload' }));
      }
      if (compact) {
        setStatus(t('Compressing knowledge…'));
        await inProfile(kez.knowledgeCompact(companionId));
      }
      return null;
    } catch (failure) {
      const why = userFacingDetail(failure)?.replace(/[.。]$/, '');
      return why
        ? t(
            'Some knowledge could not be saved: {error}. You can add it later from the companion page.',
            { error: why },
          )
        : t('Some knowledge could not be saved. You can add it later from the companion page.');
    } finally {
      setStatus(null);
    }
  }

  async function finish(companionId: string): Promise<void> {
    setError(null);
    setBusy(true);
    try {
      const description = answers.description.trim() || null;
      const shared = answers.visibility === 'public';
      const voice = shared ? answers.voice : { ...answers.voice, voiceShared: null };
      const stored = await updateStoredCharacter(companionId, (latest) => ({
        ...withVoice(latest, voice),
        description,
      }));
      if (stored && stored.shared !== shared) {
        await inProfile(kez.charsSetShared({ id: companionId, shared }));
        await refreshCharacter(companionId);
      }
      const { navigate } = useUiStore.getState();
      if (!isUnmounted.current) navigate({ kind: 'character', characterId: companionId });
    } catch (failure) {
      setError(userFacingError(failure));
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

function newCompanion({ name, source, expand }: Answers): Character {
  const text = source.trim();
  return {
    id: crypto.randomUUID(),
    kind: 'custom',
    public_id: null,
    name: name.trim(),
    persona: { source: text, expanded: expand ? '' : text },
    is_default: false,
    shared: false,
    slug: null,
    metadata: {
      prompt_mode: expand ? 'standard' : 'advanced',
      ...(uiLanguage() === 'zh' && { language: 'zh' }),
    },
    created: new Date().toISOString(),
    last_launched: null,
    playtime_ms: 0,
    portrait_image: null,
    skin: { source: 'none', mojang_username: null, png_sha256: null, applied_at: null },
    username: null,
    description: null,
  };
}
