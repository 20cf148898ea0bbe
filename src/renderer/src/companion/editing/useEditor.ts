import { useEffect, useEffectEvent, useState } from 'react';
import { shallow } from 'zustand/shallow';
import type { Character } from '#shared/character';
import { useMoment } from '../../components/useMoment';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { useProfile } from '../profile';
import { keptDraft } from './keptDrafts';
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
  /** Returns why the value can't be saved. */
  problem?: (draft: Draft) => string | null;
  /** Replaces the usual way of saving. Resolves to `null` if the companion was removed. */
  store?: (draft: Draft) => Promise<Character | null>;
  /** The text for failures without a readable message. */
  failure?: string;
  /** Keep the draft on leaving instead of saving it, because saving needs a decision. */
  onlyKeeps?: boolean;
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

/** Edits one value of the companion on this page. Leaving the page saves a valid draft. */
export function useEditor<Draft extends string | object>(options: Editing<Draft>): Editor<Draft> {
  const t = useT();
  const { section, action = section, read, write, problem } = options;
  const { companion, trackAction } = useProfile();
  const [kept] = useState(() => keptDraft(companion.id, section));
  const [draft, setDraft] = useState(kept.draft as Draft | null);
  const [busy, setBusy] = useState(false);
  const [saved, showSaved] = useMoment();
  const [error, setError] = useState<string | null>(null);

  const stored = read(companion);
  const value = draft ?? stored;
  const dirty = draft !== null && !shallow(read(write(companion, draft)), stored);

  const store = async (now: Draft) => {
    const inOneStep = () => updateStoredCharacter(companion.id, (latest) => write(latest, now));
    const exists = (await (options.store?.(now) ?? inOneStep())) !== null;
    if (exists) trackAction(`save_${action}`);
    return exists;
  };

  useEffect(() => () => leave(), []);
  const leave = useEffectEvent(() => {
    if (kept.ended) return;
    kept.draft = dirty ? draft : null;
    if (!dirty || options.onlyKeeps || problem?.(draft)) return;
    store(draft).then(
      () => {
        if (kept.draft === draft) kept.draft = null;
      },
      // Keep the draft for the next visit.
      () => {},
    );
  });

  return {
    value,
    dirty,
    busy,
    saved,
    error,
    change(next) {
      if (draft === null) trackAction(`edit_${action}`);
      setDraft(next);
      setError(null);
    },
    async save() {
      const trouble = problem?.(value) ?? null;
      setError(trouble);
      if (trouble) return false;
      setBusy(true);
      try {
        const exists = await store(value);
        // Keep what was typed while saving as a new draft.
        setDraft((now) => (now === draft ? null : now));
        if (exists) showSaved();
        return exists;
      } catch (failure) {
        setError(userFacingError(failure, options.failure ?? t('Failed to save.')));
        return false;
      } finally {
        setBusy(false);
      }
    },
    discard() {
      setDraft(null);
      setError(null);
    },
  };
}
