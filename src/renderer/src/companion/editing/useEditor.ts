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
  /** Where its draft is kept. */
  section: string;
  /** What analytics call it, as in "edit_about" and "save_about"; usually the section. */
  action?: string;
  /** What is edited, as the companion has it: a text, or a flat record. */
  read: (companion: Character) => Draft;
  /** The companion with it; all else stays as it is. */
  write: (companion: Character, draft: Draft) => Character;
  /** Why it can't be saved like this. */
  problem?: (draft: Draft) => string | null;
  /** Saves it in another way; null when the companion is gone. */
  store?: (draft: Draft) => Promise<Character | null>;
  /** What to say of a failure that has no words for the user. */
  failure?: string;
  /** Saving takes a decision: who leaves finds the draft again, unsaved. */
  onlyKeeps?: boolean;
}

export interface Editor<Draft> {
  value: Draft;
  change: (draft: Draft) => void;
  dirty: boolean;
  busy: boolean;
  /** For a moment after it was saved. */
  saved: boolean;
  error: string | null;
  /** Answers whether it is saved. */
  save: () => Promise<boolean>;
  discard: () => void;
}

/** Lets the user change one thing about the companion whose page this is, and save it or not. */
export function useEditor<Draft extends string | object>(options: Editing<Draft>): Editor<Draft> {
  const t = useT();
  const { section, action = section, read, write, problem } = options;
  const { companion, act } = useProfile();
  const [place] = useState(() => keptDraft(companion.id, section));
  const [draft, setDraft] = useState(place.draft as Draft | null);
  const [busy, setBusy] = useState(false);
  const [saved, saySaved] = useMoment();
  const [error, setError] = useState<string | null>(null);

  const stored = read(companion);
  const value = draft ?? stored;
  const dirty = draft !== null && !shallow(read(write(companion, draft)), stored);

  const store = async (now: Draft) => {
    const inOneStep = () => updateStoredCharacter(companion.id, (latest) => write(latest, now));
    const isThere = (await (options.store?.(now) ?? inOneStep())) !== null;
    if (isThere) act(`save_${action}`);
    return isThere;
  };

  useEffect(() => () => leave(), []);
  const leave = useEffectEvent(() => {
    if (place.ended) return;
    place.draft = dirty ? draft : null;
    if (!dirty || options.onlyKeeps || problem?.(draft)) return;
    store(draft).then(
      () => {
        if (place.draft === draft) place.draft = null;
      },
      // It stays for the next visit.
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
      if (draft === null) act(`edit_${action}`);
      setDraft(next);
      setError(null);
    },
    async save() {
      const trouble = problem?.(value) ?? null;
      setError(trouble);
      if (trouble) return false;
      setBusy(true);
      try {
        const isThere = await store(value);
        // What was typed meanwhile is a new change.
        setDraft((now) => (now === draft ? null : now));
        if (isThere) saySaved();
        return isThere;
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
