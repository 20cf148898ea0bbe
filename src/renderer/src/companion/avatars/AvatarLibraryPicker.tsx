import { PickTiles } from '../../components/PickTiles';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { AvatarPicture } from './AvatarPicture';
import styles from './avatars.module.css';
import { kindText } from './copy';
import { useLibrary } from './useLibrary';

/** Lets users of another user's companion choose which avatar they see. */
export function AvatarLibraryPicker({ characterId }: { characterId: string }) {
  const t = useT();
  const { view, busy, error, change } = useLibrary(characterId, { sync: true });
  const { list, effective_id } = view ?? {};
  if (!list || list.is_owner || list.avatars.length < 2) return null;
  return (
    <>
      <p className={styles.hint}>{t('Pick which avatar plays for you.')}</p>
      <PickTiles
        aria-label={t('Avatars')}
        from={120}
        value={busy ?? effective_id ?? null}
        tiles={list.avatars.map((avatar) => ({
          value: avatar.id,
          name:
            avatar.id === list.default_id
              ? t('Default avatar')
              : (avatar.name ?? t(kindText(avatar))),
          picture: <AvatarPicture avatar={avatar} />,
          disabled: busy !== null,
        }))}
        onPick={(id) => {
          if (id === effective_id) return;
          // Choosing the owner's avatar clears the choice, to follow the owner's later changes.
          const pick = id === list.default_id ? null : id;
          void change(id, () => kez.avatarLibraryPick(characterId, pick));
        }}
      />
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </>
  );
}
