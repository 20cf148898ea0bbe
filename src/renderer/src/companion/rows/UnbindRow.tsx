import { removeParticipant } from '../../call/controller/voiceStore';
import { forgetChat } from '../../chat/chatStore';
import { useT } from '../../i18n/lang';
import { sentences } from '../../i18n/sentences';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { forgetDrafts } from '../../stores/drafts';
import { refreshLibrary } from '../../stores/libraryStore';
import { useUiStore } from '../../stores/uiStore';
import { isOwn } from '../access';
import { useProfile } from '../profile';
import { DangerRow } from './DangerRow';

/** Deletes the user's own companion, or removes any other one from the home screen. */
export function UnbindRow() {
  const t = useT();
  const { companion, kind } = useProfile();
  const { id, name } = companion;

  async function unbind(): Promise<void> {
    removeParticipant(id);
    await (kind === 'world' ? kez.charsRemoveFromLibrary(id) : kez.deleteCharacter(id));
    forgetDrafts(id);
    forgetChat(id);
    // Leave her page first, or it would say that she can't be found.
    const { view, navigate } = useUiStore.getState();
    if ('characterId' in view && view.characterId === id) navigate({ kind: 'home' });
    await Promise.all([refreshLibrary(), refreshCharacter(id)]);
  }

  const leaves =
    kind === 'world'
      ? t('Removes {name} from your library. You can invite them again from World.', { name })
      : t('Removes {name} from your library. You can add them back from World.', { name });
  return (
    <DangerRow
      row="unbind"
      label={t('Unbind')}
      tip={isOwn(kind) ? t('Removes {name} for good. This cannot be undone.', { name }) : leaves}
      title={t('Unbind {name}?', { name })}
      confirm={t('Unbind {name}', { name })}
      onConfirm={unbind}
    >
      {isOwn(kind)
        ? t(
            "This permanently removes their persona, description, and saved memory. You can't undo this.",
          )
        : sentences(
            t('{name} will be released from your party. Their memories stay with them.', { name }),
            t('To erase memories too, use "{reset}" first.', { reset: t('Reset memory') }),
          )}
    </DangerRow>
  );
}
