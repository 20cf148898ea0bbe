import { setRoomAvatar } from '#shared/rooms/edits';
import { useLookState } from '../../avatar/figure/useLookState';
import { useManifest } from '../../avatar/useManifest';
import { Button } from '../../components/Button';
import { UploadIcon, UserIcon } from '../../components/icons';
import { PickTiles } from '../../components/PickTiles';
import { PixelPortrait } from '../../components/PixelPortrait';
import { StatusLine } from '../../components/StatusLine';
import { useFileChoice } from '../../components/useFileChoice';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { edit, useEditorStore, useRoom } from '../editorStore';
import styles from './AvatarPanel.module.css';
import { uploadModel, useModelUpload } from './modelUpload';

/** A choice of the companion's figure in the room. */
export function AvatarPanel() {
  const t = useT();
  const { avatar } = useRoom().state;
  const id = useEditorStore(({ characterId }) => characterId) ?? '';
  const companion = useCompanion(id);
  const model = useManifest(id);
  return (
    <div className={styles.avatar}>
      <PickTiles
        ring="words"
        from={80}
        aria-label={t('Avatar')}
        value={avatar.kind}
        tiles={[
          {
            value: 'kez',
            name: t('Kez avatar'),
            picture: (
              <PixelPortrait
                className={styles.picture}
                seed={id + (companion?.name ?? '')}
                portraitImage={companion?.portrait_image}
                aria-hidden
              />
            ),
          },
          ...(model
            ? [
                {
                  value: 'live2d' as const,
                  name: t('Live2D'),
                  detail: model.name,
                  picture: (
                    <span className={styles.model}>
                      <UserIcon size={28} />
                    </span>
                  ),
                },
              ]
            : []),
        ]}
        onPick={(kind) =>
          edit((room) =>
            setRoomAvatar(
              room,
              kind === 'live2d' && model ? { kind, modelPath: model.entry } : { kind: 'kez' },
            ),
          )
        }
      />
      <Upload characterId={id} name={companion?.name} />
    </div>
  );
}

function Upload({ characterId, name }: { characterId: string; name?: string }) {
  const t = useT();
  const upload = useModelUpload();
  const { isBusy, error } = upload.characterId === characterId ? upload : { isBusy: false };
  const look = useLookState(characterId, 'editor');
  const { choose, input } = useFileChoice('.zip', (file) => void uploadModel(characterId, file));
  return (
    <>
      <Button kind="secondary" icon={<UploadIcon size={16} />} busy={isBusy} onClick={choose}>
        {t('Upload Live2D')}
      </Button>
      {input}
      {error && <StatusLine state="failed">{t(error)}</StatusLine>}
      {!error && look === 'preparing' && name && (
        <StatusLine state="working">{t("Preparing {name}'s look…", { name })}</StatusLine>
      )}
    </>
  );
}
