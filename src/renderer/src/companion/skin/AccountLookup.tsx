import { useEffect, useId, useRef, useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { errorMessageOf } from '#shared/ipc/rejection';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { TextField } from '../../components/TextField';
import { isOutOfReach } from '../../errors/failureLine';
import { userFacingError } from '../../errors/userFacingError';
import { t, useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import styles from './SkinEditor.module.css';
import type { StagedSkin } from './useSkinEditor';

interface AccountLookupProps {
  /** The Minecraft account whose skin she wears. */
  initial: string | null;
  disabled: boolean;
  onFound: (skin: StagedSkin) => void;
}

/** Finds the current skin of a Minecraft account. */
export function AccountLookup({ initial, disabled, onFound }: AccountLookupProps) {
  const t = useT();
  const id = useId();
  const [name, setName] = useState(initial ?? '');
  const [isBusy, setBusy] = useState(false);
  const [note, setNote] = useState<{ state: 'good' | 'failed'; text: string } | null>(null);
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  async function search(): Promise<void> {
    const searchedName = name.trim();
    if (!searchedName || isBusy) return;
    setBusy(true);
    setNote(null);
    try {
      const { pngBase64, resolvedUsername } = await kez.searchMojangSkin(searchedName);
      // Ignore the answer if the user has switched to uploading a file.
      if (!isShown.current) return;
      onFound({ pngBase64, source: 'username', mojangUsername: resolvedUsername });
      const text = t("Found {name}'s current skin.", { name: resolvedUsername });
      setNote({ state: 'good', text });
    } catch (error) {
      setNote({ state: 'failed', text: lookupFailure(error, searchedName) });
    }
    setBusy(false);
  }

  return (
    <div className={styles.field}>
      <label htmlFor={id}>{t('Mojang username')}</label>
      <div className={styles.lookup}>
        <TextField
          id={id}
          value={name}
          onChange={(text) => {
            setName(text);
            setNote(null);
          }}
          placeholder={t('e.g. Notch')}
          maxLength={32}
          disabled={disabled}
          onEnter={search}
        />
        <Button kind="secondary" disabled={disabled || !name.trim()} busy={isBusy} onClick={search}>
          {isBusy ? t('Searching…') : t('Look up')}
        </Button>
      </div>
      {note && <StatusLine state={note.state}>{note.text}</StatusLine>}
    </div>
  );
}

/** The texts for errors of Mojang's service, by the main process's message. */
const FAILURES: readonly [pattern: RegExp, copy: Message][] = [
  [/no minecraft account named/i, msg('No Minecraft account named {name}. Check the spelling.')],
  [/rate-limited/i, msg('Mojang is rate-limiting lookups. Wait a minute and try again.')],
  [
    /invalid characters/i,
    msg("That doesn't look like a Minecraft username. Use letters, digits, and underscores only."),
  ],
];

function lookupFailure(error: unknown, name: string): string {
  if (isOutOfReach(error)) return t("Couldn't reach Mojang. Check your connection and try again.");
  const message = errorMessageOf(error);
  const [, copy] = FAILURES.find(([pattern]) => pattern.test(message)) ?? [];
  return copy ? t(copy, { name }) : userFacingError(error);
}
