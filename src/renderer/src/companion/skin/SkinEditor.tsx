import { useEffect, useId, useState } from 'react';
import type { Character } from '#shared/character';
import { SKIN_SIDE } from '#shared/minecraft/skin';
import { Button } from '../../components/Button';
import { FileDrop } from '../../components/FileDrop';
import { Seg } from '../../components/Seg';
import { StatusLine } from '../../components/StatusLine';
import { TextField } from '../../components/TextField';
import { useSecondPress } from '../../components/useSecondPress';
import { userFacingError } from '../../errors/userFacingError';
import { Figure } from '../../games/minecraft/Figure';
import { mannequin } from '../../games/minecraft/mannequin';
import { skinAddress } from '../../games/minecraft/pictures';
import { SkinGenerateButton } from '../../games/minecraft/skin/SkinGenerateButton';
import { useT } from '../../i18n/lang';
import { toBase64 } from '../../link/base64';
import { kez } from '../../link/kez';
import { useUser } from '../../stores/authStore';
import { AccountLookup } from './AccountLookup';
import { SetupReminder } from './SetupReminder';
import styles from './SkinEditor.module.css';
import { useSkinEditor } from './useSkinEditor';

interface SkinEditorProps {
  companion: Character;
  /** Smaller, for a dialog. */
  compact?: boolean;
  /** Called with true while an unapplied skin is chosen. */
  onUnsaved?: (isUnsaved: boolean) => void;
}

/** Edits a companion's skin and name in Minecraft. */
export function SkinEditor({ companion, compact = false, onUnsaved }: SkinEditorProps) {
  const t = useT();
  const nameId = useId();
  const user = useUser();
  const trouble = useSkinServerFailure();
  const editor = useSkinEditor(companion);
  const { staged, name, namesake, isBusy, isInGame, isNameWrong, isRenamed, error, done } = editor;
  const [source, setSource] = useState<'upload' | 'search'>('search');
  const { asks, ...press } = useSecondPress(editor.remove);
  const isClosed = isBusy || isInGame;
  const hasSkin = companion.skin.source !== 'none';

  const isUnsaved = staged !== null || isRenamed;
  useEffect(() => onUnsaved?.(isUnsaved), [onUnsaved, isUnsaved]);

  async function stageFile([file]: File[]): Promise<void> {
    if (!file || !(await isSkin(file))) {
      return editor.setError(userFacingError('SKIN_FILE_INVALID'));
    }
    editor.stage({ pngBase64: await toBase64(file), source: 'upload' });
  }

  const previewedSkin = () => {
    if (staged) return `data:image/png;base64,${staged.pngBase64}`;
    // Without a skin of her own, the address might show that of a companion with the same name.
    if (!hasSkin) return mannequin().toDataURL();
    return skinAddress(companion);
  };
  const [width, height] = compact ? [220, 320] : [288, 400];
  return (
    <div className={styles.editor} data-compact={compact || undefined}>
      <div className={styles.preview}>
        <Figure skin={previewedSkin()} name={companion.name} width={width} height={height} />
      </div>
      <div className={styles.fields}>
        <div className={styles.field}>
          <label htmlFor={nameId}>{t('In-game username')}</label>
          <TextField
            id={nameId}
            value={name}
            onChange={editor.setName}
            placeholder={companion.name}
            disabled={isClosed}
            aria-invalid={isNameWrong}
            aria-describedby={`${nameId}-hint`}
          />
          <p id={`${nameId}-hint`} className={isNameWrong ? styles.wrong : styles.hint}>
            {isNameWrong
              ? t('Letters, digits, and underscores only, max 16 characters.')
              : t(
                  'This is the name other players see above the bot. Any text works in offline LAN worlds.',
                )}
          </p>
          {!isNameWrong && namesake && (
            <StatusLine state="warning">
              {t(
                '{other} also joins as "{name}". In a world, two characters with the same in-game name share one inventory and location: connect one after the other and the second inherits the first\'s items and spot. Give one a different name to keep them separate.',
                { other: namesake, name: editor.inGame },
              )}
            </StatusLine>
          )}
        </div>
        <div className={styles.field}>
          <span>{t('Skin source')}</span>
          <Seg
            aria-label={t('Skin source')}
            value={source}
            onChange={setSource}
            disabled={isClosed}
            options={[
              { value: 'upload', label: t('Upload PNG') },
              { value: 'search', label: t('Search MC') },
            ]}
          />
        </div>
        {source === 'upload' ? (
          <FileDrop
            accept="image/png"
            compact
            disabled={isClosed}
            onFiles={stageFile}
            aria-label={t('Choose a skin')}
          >
            {(over) => (
              <>
                {over ? t('Drop to upload') : t('Drop a 64x64 PNG here, or click to browse')}
                {/* With an account, her skin is stored in the cloud too. */}
                {!user && (
                  <small className={styles.hint}>{t('Files stay on your computer.')}</small>
                )}
              </>
            )}
          </FileDrop>
        ) : (
          <AccountLookup
            initial={companion.skin.mojang_username}
            disabled={isClosed}
            onFound={editor.stage}
          />
        )}
        <div className={styles.actions}>
          <Button
            kind={isUnsaved ? 'primary' : 'secondary'}
            disabled={!isUnsaved || isInGame || isNameWrong}
            busy={isBusy}
            onClick={editor.apply}
          >
            {isRenamed && !staged ? t('Save username') : t('Apply skin')}
          </Button>
          <Button kind="quiet" disabled={isInGame} aria-disabled={isBusy || !hasSkin} {...press}>
            {asks ? t('Click again to remove') : t('Remove skin')}
          </Button>
          <SkinGenerateButton companion={companion} />
        </div>
        {!hasSkin && !isUnsaved && !isClosed && !error && (
          <p className={styles.hint}>{t('Pick an upload or search a username first.')}</p>
        )}
        {isInGame && (
          <StatusLine state="warning">
            {t('Stop the bot before changing skin. Skin applies on next connect.')}
          </StatusLine>
        )}
        {(error || trouble !== null) && (
          <StatusLine state="failed">{error ?? userFacingError(trouble)}</StatusLine>
        )}
        {done && <StatusLine state="good">{done}</StatusLine>}
        <SetupReminder />
      </div>
    </div>
  );
}

/** Returns why the game can't fetch skins; `null` if it can. */
function useSkinServerFailure(): unknown {
  const [failure, setFailure] = useState<unknown>(null);
  useEffect(() => void kez.getSkinServerUrl().catch(setFailure), []);
  return failure;
}

const PNG = 0x89504e47;

/** Tells whether a file is a valid skin, whatever its name. */
async function isSkin(file: File): Promise<boolean> {
  const header = new DataView(await file.slice(0, 24).arrayBuffer());
  if (header.byteLength < 24 || header.getUint32(0) !== PNG) return false;
  // Check the size before decoding: a huge picture could take gigabytes of memory.
  if (header.getUint32(16) !== SKIN_SIDE || header.getUint32(20) !== SKIN_SIDE) return false;
  return createImageBitmap(file).then(
    () => true,
    () => false,
  );
}
