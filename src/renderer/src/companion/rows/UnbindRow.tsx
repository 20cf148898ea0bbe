import { useState } from 'react';
import { Button } from '../../components/Button';
import { ConfirmDialog } from '../../components/ConfirmDialog';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { refreshLibrary } from '../../stores/libraryStore';
import { useUiStore } from '../../stores/uiStore';
import { forgetEditDrafts } from '../editing/keptDrafts';
import { Face } from '../Face';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** Ends the bond: the user's own companion goes for good, another one leaves the party. */
export function UnbindRow() {
  const t = useT();
  const { companion, kind, act } = useProfile();
  const { id, name } = companion;
  const [asking, setAsking] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  async function unbind(): Promise<void> {
    setAsking(false);
    setBusy(true);
    try {
      await (kind === 'world' ? kez.charsRemoveFromLibrary(id) : kez.deleteCharacter(id));
      forgetEditDrafts(id);
      await Promise.all([refreshLibrary(), refreshCharacter(id)]);
      useUiStore.getState().navigate({ kind: 'home' });
    } catch (failure) {
      setError(userFacingError(failure));
      setBusy(false);
    }
  }

  return (
    <>
      <ProfileRow danger row="unbind" label={t('Unbind')} tip={useTip()} error={error}>
        <Button
          kind="dangerSoft"
          size="sm"
          busy={busy}
          onClick={() => {
            act('unbind');
            setError(null);
            setAsking(true);
          }}
        >
          {t('Unbind')}
        </Button>
      </ProfileRow>
      {asking && (
        <ConfirmDialog
          danger
          title={t('Unbind {name}?', { name })}
          confirm={t('Unbind {name}', { name })}
          face={<Face companion={companion} />}
          onConfirm={unbind}
          onCancel={() => setAsking(false)}
        >
          {kind === 'builtin'
            ? t('{name} will be released from your party. Their memories stay with them.', { name })
            : t(
                "This permanently removes their persona, description, and saved memory. You can't undo this.",
              )}
        </ConfirmDialog>
      )}
    </>
  );
}

function useTip(): string {
  const t = useT();
  const { companion, kind } = useProfile();
  const { name } = companion;
  switch (kind) {
    case 'world':
      return t('Removes {name} from your library. You can invite them again from World.', { name });
    case 'builtin':
      return t('Removes {name} from your library. You can add them back from World.', { name });
    default:
      return t('Removes {name} for good. This cannot be undone.', { name });
  }
}
