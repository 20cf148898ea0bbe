import { useEffect, useEffectEvent, useState } from 'react';
import type { Character } from '#shared/character';
import type { PortraitState } from '#shared/portraits';
import { cardImageOrigin, MAX_PORTRAIT_VERSIONS } from '#shared/portraits';
import { Button } from '../../components/Button';
import { SparkleIcon } from '../../components/icons';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { PickTiles } from '../../components/PickTiles';
import { portraitSrc } from '../../components/portraitSrc';
import { useSecondPress } from '../../components/useSecondPress';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useUser } from '../../stores/authStore';
import { changePortrait, refreshPortrait } from './changePortrait';
import { PortraitImagePicker } from './PortraitImagePicker';
import styles from './PortraitVersionsModal.module.css';
import { versionLabel } from './versionLabel';

interface PortraitVersionsModalProps {
  companion: Character;
  /** Opened to generate a new picture. */
  toRegenerate?: boolean;
  /** Lets the user upload a picture. */
  allowUpload?: boolean;
  onClose: () => void;
}

/** All versions of a companion's picture. Other users see the selected one. */
export function PortraitVersionsModal({
  companion,
  toRegenerate = false,
  allowUpload = false,
  onClose,
}: PortraitVersionsModalProps) {
  const t = useT();
  const { id, portrait_image } = companion;
  const user = useUser();
  const [state, setState] = useState<PortraitState | null>(null);
  const [applying, setApplying] = useState<string | null>(null);
  const [drawing, setDrawing] = useState(false);
  const [uploading, setUploading] = useState(false);
  const [error, setError] = useState<string | null>(null);

  const versions = state?.versions ?? [];
  const left = state ? Math.max(0, state.regenLimit - state.regenCount) : 0;
  const busy = drawing || uploading || applying !== null;
  const picture = portraitSrc(portrait_image);

  const load = () =>
    kez.charsPortraitVersions(id).then(
      (found) => {
        setState(found);
        setError(null);
      },
      (failure) => setError(userFacingError(failure)),
    );

  async function select(file: string): Promise<void> {
    if (busy || file === state?.active) return;
    setApplying(file);
    setError(null);
    try {
      setState(await changePortrait(id, () => kez.charsPortraitSelect({ characterId: id, file })));
    } catch (failure) {
      setError(userFacingError(failure));
    }
    setApplying(null);
  }

  async function regenerate(): Promise<void> {
    setDrawing(true);
    setError(null);
    try {
      const answer = await kez.charsPortraitRegenerate(id);
      if (answer.ok) {
        setState(answer.state);
        await refreshPortrait(id);
      } else {
        await load();
        setError(
          userFacingError(answer.message, t("Couldn't draw a new image. Please try again.")),
        );
      }
    } catch (failure) {
      setError(userFacingError(failure));
    }
    setDrawing(false);
  }

  // Ask first, because each new picture uses up the user's limit.
  const { asks, ...press } = useSecondPress(regenerate, toRegenerate);

  const begin = useEffectEvent(load);
  useEffect(() => void begin(), []);

  const note = () => {
    if (!user) return t('Sign in to regenerate.');
    if (drawing) return t('Drawing a new image. This can take up to a minute.');
    if (!state) return '';
    if (asks && left) {
      return t(
        '{n, plural, one {This uses the last regeneration.} other {This uses one of # regenerations.}} Your current image is kept.',
        { n: left },
      );
    }
    return left
      ? t('{n, plural, one {# regeneration left} other {# regenerations left}}', { n: left })
      : t('No regenerations left');
  };

  return (
    <ModalShell title={t('Card image')} width={520} onClose={busy ? undefined : onClose}>
      <div className={styles.now}>
        <div className={styles.picture} data-drawing={drawing ? '' : undefined}>
          {picture ? (
            <img src={picture} alt={t('Current card image')} draggable={false} />
          ) : (
            t('No card image yet')
          )}
          {drawing && <span>{t('Regenerating…')}</span>}
        </div>
        <div className={styles.words}>
          <p>
            {t(
              'The last {n} versions are kept on this device. Only the one you pick is shown to others.',
              { n: MAX_PORTRAIT_VERSIONS },
            )}
          </p>
          {(drawing || cardImageOrigin(companion) !== 'uploaded') && (
            <div className={styles.regenerate}>
              <Button
                kind={asks && left ? 'soft' : 'secondary'}
                size="sm"
                icon={<SparkleIcon size={14} />}
                busy={drawing}
                aria-disabled={!user || left === 0 || busy}
                {...press}
              >
                {drawing
                  ? t('Regenerating…')
                  : asks && left
                    ? t('Regenerate now?')
                    : t('Regenerate')}
              </Button>
              <small role="status">{note()}</small>
            </div>
          )}
          {allowUpload && !drawing && (
            <PortraitImagePicker
              characterId={id}
              value={state?.active ?? null}
              onChange={load}
              onBusy={setUploading}
            />
          )}
          {error && (
            <p role="alert" className={styles.error}>
              {error}
            </p>
          )}
          {error && !state && (
            <Button kind="secondary" size="sm" className={styles.again} onClick={load}>
              {t('Try again')}
            </Button>
          )}
        </div>
      </div>
      {versions.length > 0 && (
        <PickTiles
          aria-label={t('Stored versions')}
          from={80}
          value={state?.active ?? null}
          tiles={versions.map((version) => ({
            value: version.file,
            name: version.file === applying ? t('Applying…') : versionLabel(id, versions, version),
            picture: (
              <img
                className={styles.version}
                src={portraitSrc(version.file) ?? undefined}
                alt=""
                draggable={false}
              />
            ),
            disabled: drawing,
          }))}
          onPick={select}
        />
      )}
      <ModalFooter>
        <Button kind="accent" disabled={drawing || uploading} onClick={onClose}>
          {t('Done')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
