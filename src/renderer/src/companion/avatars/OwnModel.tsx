import { useState } from 'react';
import { type Character, cloudAvatarOf } from '#shared/character';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { AvatarView } from '../../avatar/model/AvatarView';
import { showsLive2D } from '../../avatar/model/live2d/support';
import { archiveRefusal, importRefusal, MODEL_REFUSALS } from '../../avatar/modelArchive';
import type { AvatarStatus } from '../../avatar/status';
import { useManifest } from '../../avatar/useManifest';
import { Button } from '../../components/Button';
import { UploadIcon } from '../../components/icons';
import { Row } from '../../components/Row';
import { Toggle } from '../../components/Toggle';
import { useFileChoice } from '../../components/useFileChoice';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useReport } from '../../stores/useReport';
import { useRunningWork } from '../../stores/useRunningWork';
import styles from './OwnModel.module.css';

/** The companion's model on this device, or buttons to add one. */
export function OwnModel({ companion }: { companion: Character }) {
  const t = useT();
  const { id } = companion;
  const manifest = useManifest(id);
  const offered = cloudAvatarOf(companion);
  const [work, setWork] = useRunningWork<'import' | 'download'>(`${id}:model`);
  const [error, setError] = useState<string | null>(null);
  const report = useReport(setError);

  async function addModel(
    how: 'import' | 'download',
    model: () => Promise<unknown>,
    failureOf: (cause: unknown) => string,
  ) {
    setError(null);
    setWork(how);
    try {
      await model();
    } catch (cause) {
      console.error(`a model was not brought (${how}):`, cause);
      report(failureOf(cause));
    }
    setWork(null);
  }
  const file = useFileChoice('.zip', (zip) => {
    const refusal = archiveRefusal(zip);
    if (refusal) return setError(t(MODEL_REFUSALS[refusal]));
    void addModel(
      'import',
      async () => kez.avatarImport(id, new Uint8Array(await zip.arrayBuffer())),
      (cause) => t(MODEL_REFUSALS[importRefusal(cause)]),
    );
  });
  const change = (work: Promise<unknown>) => {
    setError(null);
    work.catch((cause) => report(userFacingError(cause)));
  };

  if (manifest === undefined) return null;
  const uploadLabel = showsLive2D ? t('Upload Live2D model (.zip)') : t('Upload model (.zip)');
  return (
    <div className={styles.model}>
      {manifest && (
        <>
          <Shown key={manifest.importedAt} characterId={id} manifest={manifest} />
          <Accessories
            manifest={manifest}
            onSwitch={(name, on) => change(kez.avatarSetAccessory(id, name, on))}
          />
          <div className={styles.buttons}>
            <Button
              kind="secondary"
              busy={work === 'import'}
              aria-disabled={work !== null}
              onClick={file.choose}
            >
              {work === 'import' ? t('Importing...') : t('Replace')}
            </Button>
            <Button
              kind="danger"
              aria-disabled={work !== null}
              onClick={() => change(kez.avatarRemove(id))}
            >
              {t('Remove')}
            </Button>
          </div>
        </>
      )}
      {!manifest && offered && (
        <>
          <p>
            {t(
              'This avatar was uploaded by a user and is not affiliated with Kez. If it is inappropriate, please report this companion.',
            )}
          </p>
          <div className={styles.buttons}>
            <Button
              kind="secondary"
              busy={work === 'download'}
              onClick={() =>
                addModel(
                  'download',
                  () => kez.avatarDownload(id),
                  () => t('Could not download the avatar. Check your connection and try again.'),
                )
              }
            >
              {work === 'download'
                ? t('Downloading...')
                : t('Download ({mb} MB)', {
                    mb: Math.max(1, Math.round(offered.sizeBytes / 1024 ** 2)),
                  })}
            </Button>
          </div>
          <p>{t('Optional. The avatar shows on the floating overlay once downloaded.')}</p>
        </>
      )}
      {!manifest && !offered && (
        <>
          <p>
            {showsLive2D
              ? t(
                  'Give this companion a Live2D body on the floating avatar. Import a model as a .zip: either a Live2D model (.model3.json, .moc3, textures) or a simple layered rig (rig.json plus its layer images).',
                )
              : t(
                  "Give this companion a moving body on the floating avatar. Import a simple layered rig as a .zip (rig.json plus its layer images). This copy of Kez can't show Live2D models.",
                )}
          </p>
          <div className={styles.first}>
            <Button
              kind="secondary"
              size="lg"
              icon={<UploadIcon size={18} />}
              busy={work === 'import'}
              onClick={file.choose}
            >
              {work === 'import' ? t('Importing...') : uploadLabel}
            </Button>
            <span>{t('The model stays on this computer. It is never uploaded.')}</span>
          </div>
          <p>
            {t(
              'If you are using a third-party avatar, please consider giving credit to the creator in your character description.',
            )}
          </p>
        </>
      )}
      {file.input}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </div>
  );
}

interface ShownProps {
  characterId: string;
  manifest: AvatarManifest;
}

function Shown({ characterId, manifest: { kind, name, expressions } }: ShownProps) {
  const t = useT();
  const [status, setStatus] = useState<AvatarStatus>('loading');
  return (
    <>
      <div className={styles.stage}>
        <AvatarView characterId={characterId} className={styles.figure} onStatus={setStatus} />
        <span role="status">
          {status === 'loading' && t('Loading model...')}
          {status === 'error' &&
            (showsLive2D || kind === 'rig'
              ? t('This model could not be rendered.')
              : t("This copy of Kez can't show Live2D models."))}
        </span>
      </div>
      <p className={styles.name}>
        {kind === 'rig'
          ? t('{name}, layered rig', { name })
          : t('{name}, {count} expressions', { name, count: expressions.length })}
      </p>
    </>
  );
}

interface AccessoriesProps {
  manifest: AvatarManifest;
  onSwitch: (name: string, on: boolean) => void;
}

/** Switches for the expressions of a model that don't belong to an emotion, such as accessories. */
function Accessories({ manifest, onSwitch }: AccessoriesProps) {
  const t = useT();
  const { expressions, emotions, accessories } = manifest;
  const emotionNames = new Set(Object.values(emotions));
  const items = expressions.filter(({ name }) => !emotionNames.has(name));
  if (items.length === 0) return null;
  return (
    <div>
      {items.map(({ name }) => (
        <Row key={name} label={name}>
          <Toggle
            aria-label={name}
            on={accessories?.[name] === true}
            onChange={(on) => onSwitch(name, on)}
          />
        </Row>
      ))}
      <p>
        {t(
          'Outfit and item toggles this model ships. Emotion expressions play on their own while talking.',
        )}
      </p>
    </div>
  );
}
