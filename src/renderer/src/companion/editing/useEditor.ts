import { useEffect, useEffectEvent, useState } from 'react';
import { shallow } from 'zustand/shallow';
import type { Character } from '#shared/character';
import { useMoment } from '../../components/useMoment';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { beforeClose } from '../../link/beforeClose';
import { draftOf, keepDraft, useDraft } from '../../stores/drafts';
import { useReport } from '../../stores/useReport';
import { useRunningWork } from '../../stores/useRunningWork';
import { useProfile } from '../profile';
import { updateStoredCharacter } from './saveQueue';

export interface Editing<Draft> {
  /** The key under which its draft is kept. */
  section: string;
  /** The name in analytics, as in "edit_about" and "save_about". By default, the section. */
  action?: string;
  /** Returns the edited value of a companion: a text or a flat record. */
  read: (companion: Character) => Draft;
  /** Returns the companion with the new value. */
  write: (companion: Character, draft: Draft) => Character;
  /** Fields of the value that only make sense together. Any other field is edited by itself. */
  together?: readonly (keyof Draft)[];
  /** Returns why the value can't be saved. */
  problem?: (draft: Draft) => string | null;
  /** Replaces the usual way of saving. Resolves to `null` if the companion was removed. */
  store?: (draft: Draft) => Promise<Character | null>;
  /** The text for failures without a readable message. */
  failure?: string;
  /** Keep the draft on leaving instead of saving it, because saving needs a decision. */
  onlyKeeps?: boolean;
}

interface Edit<Draft> {
  draft: Draft;
  /** The stored value that the draft changes. */
  base: Draft;
}

/** Compares as JSON, because a draft that was stored has lost its undefined fields. */
const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/**
 * Returns an edit with the current stored values in all fields that the user hasn't changed.
 * Otherwise saving it would undo changes from other computers.
 */
function rebase<Draft extends string | object>(
  edit: Edit<Draft>,
  stored: Draft,
  together: readonly (keyof Draft)[] = [],
): Edit<Draft> {
  const { draft, base } = edit;
  if (typeof stored === 'string') return edit;
  const differs = (key: keyof Draft) => !isSame(draft[key], base[key]);
  const isEdited = (key: keyof Draft) =>
    together.includes(key) ? together.some(differs) : differs(key);
  const keys = (Object.keys(stored) as (keyof Draft)[]).filter(isEdited);
  const withEdited = (from: Draft): Draft =>
    Object.assign({}, stored, ...keys.map((key) => ({ [key]: from[key] })));
  return { draft: withEdited(draft), base: withEdited(base) };
}

export interface Editor<Draft> {
  value: Draft;
  change: (draft: Draft) => void;
  dirty: boolean;
  busy: boolean;
  /** True for a moment after saving. */
  saved: boolean;
  error: string | null;
  /** Returns whether the value was saved. */
  save: () => Promise<boolean>;
  discard: () => void;
}

/**
 * Edits one value of the companion on this page. Leaving the page or closing the window saves a
 * valid draft, unless the value has changed elsewhere since the draft was begun.
 */
export function useEditor<Draft extends string | object>(options: Editing<Draft>): Editor<Draft> {
  const t = useT();
  const { section, action = section, read, write, problem, together } = options;
  const { companion, trackAction } = useProfile();
  const key = `${companion.id}:${section}`;
  const edit = useDraft<Edit<Draft>>(key);
  /** The draft of an earlier visit. */
  const [earlier] = useState(edit);
  const [work, setWork] = useRunningWork<'save'>(key);
  const [saved, showSaved] = useMoment();
  const [error, setError] = useState<string | null>(null);
  const { failure: usual = t('Failed to save.') } = options;
  const report = useReport(setError, usual);

  const stored = read(companion);
  const { draft: value, base }: Edit<Draft> = edit
    ? rebase(edit, stored, together)
    : { draft: stored, base: stored };
  const dirty = edit !== null && !shallow(read(write(companion, value)), stored);

  const store = async (now: Draft) => {
    const inOneStep = () =>
      updateStoredCharacter(companion.id, (latest) =>
        write(latest, rebase({ draft: now, base }, read(latest), together).draft),
      );
    const saved = await (options.store?.(now) ?? inOneStep());
    if (saved) trackAction(`save_${action}`);
    const latest = draftOf<Edit<Draft>>(key);
    // Keep what was typed while saving as a new draft.
    const isNewer = saved !== null && latest !== null && latest !== edit;
    keepDraft(
      key,
      isNewer ? { draft: rebase(latest, read(saved), together).draft, base: read(saved) } : null,
    );
    return saved !== null;
  };

  useEffect(() => {
    const cancel = beforeClose(() => leave());
    return () => {
      cancel();
      void leave();
    };
  }, []);
  const leave = useEffectEvent(async () => {
    // The draft is gone if the companion was removed or the profile has closed.
    if (!edit || draftOf(key) !== edit) return;
    if (!dirty) return keepDraft(key, null);
    // Another computer may have a newer text that hasn't arrived yet.
    const isOld = edit === earlier;
    if (isOld || options.onlyKeeps || problem?.(value) || !isSame(base, stored)) return;
    // If this fails, the draft stays for the next visit.
    await store(value).catch(() => {});
  });

  return {
    value,
    dirty,
    busy: work !== null,
    saved,
    error,
    change(next) {
      if (!edit) trackAction(`edit_${action}`);
      keepDraft(key, { draft: next, base });
      setError(null);
    },
    async save() {
      const trouble = problem?.(value) ?? null;
      setError(trouble);
      if (trouble) return false;
      setWork('save');
      try {
        const exists = await store(value);
        if (exists) showSaved();
        return exists;
      } catch (failure) {
        report(userFacingError(failure, usual));
        return false;
      } finally {
        setWork(null);
      }
    },
    discard() {
      keepDraft(key, null);
      setError(null);
    },
  };
}
