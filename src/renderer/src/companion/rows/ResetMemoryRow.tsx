import { useState } from 'react';
import { evictLocal } from '../../chat/chatStore';
import { Button } from '../../components/Button';
import { ConfirmDialog } from '../../components/ConfirmDialog';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { Face } from '../Face';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** Has her forget everything about the user. */
export function ResetMemoryRow() {
  const t = useT();
  const { companion, act } = useProfile();
  const { id, name } = companion;
  const [asking, setAsking] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  async function reset(): Promise<void> {
    setAsking(false);
    setBusy(true);
    try {
      await kez.resetMemory(id);
      evictLocal(id);
      await refreshCharacter(id);
    } catch (failure) {
      setError(userFacingError(failure));
    }
    setBusy(false);
  }

  return (
    <>
      <ProfileRow
        danger
        row="reset_memory"
        label={t('Reset memory')}
        tip={t('Wipes chats and memories of you. Game inventory stays.')}
        error={error}
      >
        <Button
          kind="dangerSoft"
          size="sm"
          busy={busy}
          onClick={() => {
            act('reset_memory');
            setError(null);
            setAsking(true);
          }}
        >
          {t('Reset memory')}
        </Button>
      </ProfileRow>
      {asking && (
        <ConfirmDialog
          danger
          title={t("Reset {name}'s memory?", { name })}
          confirm={t('Reset memory')}
          face={<Face companion={companion} />}
          onConfirm={reset}
          onCancel={() => setAsking(false)}
        >
          {t(
            'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.',
          )}
        </ConfirmDialog>
      )}
    </>
  );
}
