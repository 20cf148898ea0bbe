import { Button } from '../../components/Button';
import { UploadIcon } from '../../components/icons';
import { useFileChoice } from '../../components/useFileChoice';
import { IMAGE_ACCEPT } from '../../components/useImageFile';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { AvatarTile } from './AvatarTile';
import styles from './avatars.module.css';
import { redraw } from './redraw';
import { useLibrary } from './useLibrary';

const USUAL_MAX = 8;

const bytesOf = async (file: File) => new Uint8Array(await file.arrayBuffer());
const nameOf = ({ name }: File) => name.replace(/\.[a-z0-9]+$/i, '').slice(0, 80) || null;

/** Lets a companion's owner manage her avatars. */
export function AvatarLibraryTiles({ characterId }: { characterId: string }) {
  const t = useT();
  const { view, busy, error, change, reload } = useLibrary(characterId, { sync: true });
  const image = useFileChoice(IMAGE_ACCEPT, (file) =>
    change('add', async () =>
      kez.avatarLibraryAddImage(characterId, await redraw(file), nameOf(file)),
    ),
  );
  const model = useFileChoice('.zip,application/zip', (file) =>
    change('add', async () => kez.avatarLibraryAddModel(characterId, await bytesOf(file))),
  );

  if (!view) return <p className={styles.hint}>{t('Loading avatars…')}</p>;
  const { state, list } = view;
  if (state === 'failed') {
    return (
      <>
        <p role="alert" className={styles.error}>
          {t("Couldn't load the avatars.")}
        </p>
        <Button kind="secondary" size="sm" className={styles.again} onClick={reload}>
          {t('Try again')}
        </Button>
      </>
    );
  }
  if (!list) {
    return (
      <p className={styles.hint}>
        {t('Avatars are stored once this companion is saved to your account.')}
      </p>
    );
  }
  const { avatars, limits } = list;
  return (
    <>
      <p className={styles.hint}>
        {t(
          'How they appear in RazodAdad and on calls. Public avatars are shared with everyone who adds this companion.',
        )}
      </p>
      <ul className={styles.tiles} aria-label={t('Avatars')}>
        {avatars.map((avatar) => (
          <AvatarTile
            key={avatar.id}
            avatar={avatar}
            list={list}
            busy={busy !== null}
            onRemove={() =>
              change(avatar.id, () => kez.avatarLibraryRemove(characterId, avatar.id))
            }
            onFlag={(flags) =>
              change(avatar.id, () => kez.avatarLibrarySetFlags(characterId, avatar.id, flags))
            }
          />
        ))}
        {avatars.length < (limits?.max_per_character ?? USUAL_MAX) && (
          <li className={styles.add}>
            <UploadIcon size={22} />
            {[
              { ...image, label: t('Add image') },
              { ...model, label: t('Add model') },
            ].map(({ label, choose, input }) => (
              <div key={label}>
                <Button kind="secondary" size="sm" aria-disabled={busy !== null} onClick={choose}>
                  {label}
                </Button>
                {input}
              </div>
            ))}
          </li>
        )}
      </ul>
      <p role="status" className={styles.hint}>
        {busy === 'add' && t('Uploading…')}
      </p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </>
  );
}
