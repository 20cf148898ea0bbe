import { msg } from '#shared/i18n/message';
import { forgetChat } from '../../chat/chatStore';
import { useT } from '../../i18n/lang';
import { sentences } from '../../i18n/sentences';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { useProfile } from '../profile';
import { DangerRow } from './DangerRow';

/** What else is deleted with the memory, and what is kept. */
export const ALSO_FORGOTTEN = msg('Clips of your screen go too; "{page}" stays.');

/** Deletes the companion's memory of the user. */
export function ResetMemoryRow() {
  const t = useT();
  const { id, name } = useProfile().companion;
  return (
    <DangerRow
      row="reset_memory"
      label={t('Reset memory')}
      tip={t('Wipes chats and memories of you. Game inventory stays.')}
      title={t("Reset {name}'s memory?", { name })}
      onConfirm={async () => {
        await kez.resetMemory(id);
        forgetChat(id);
        await refreshCharacter(id);
      }}
    >
      {sentences(
        t(
          'This will reset everything this companion remembers about you, including your chat history. It will not reset their in-game inventory and location within a world. Please reset manually or create a new world to start fresh.',
        ),
        t(ALSO_FORGOTTEN, { page: t('Knowledge') }),
      )}
    </DangerRow>
  );
}
