import { useId, useState } from 'react';
import type { Character } from '#shared/character';
import { Button } from '../../components/Button';
import { FileDrop } from '../../components/FileDrop';
import { Seg } from '../../components/Seg';
import { StatusLine } from '../../components/StatusLine';
import { TextField } from '../../components/TextField';
import { useSecondPress } from '../../components/useSecondPress';
import { userFacingError } from '../../errors/userFacingError';
import { Figure } from '../../games/minecraft/Figure';
import { mannequin } from '../../games/minecraft/mannequin';
import { SkinGenerateButton } from '../../games/minecraft/skin/SkinGenerateButton';
import { skinAddress } from '../../games/minecraft/skin/SkinHead';
import { useSkinServer } from '../../games/minecraft/skinServer';
import { useT } from '../../i18n/lang';
import { toBase64 } from '../../link/base64';
import { AccountLookup } from './AccountLookup';
import { SetupReminder } from './SetupReminder';
import styles from './SkinEditor.module.css';
import { useSkinEditor } from './useSkinEditor';

const SKIN_SIDE = 64;

interface SkinEditorProps {
  companion: Character;
  /** In a dialog. */
  compact?: boolean;
  /** Told whether something is chosen that she doesn't wear yet. */
  onStaged?: (isStaged: boolean) => void;
}

/** How a companion looks in Minecraft, and what she is called there. */
export function SkinEditor({ companion, compact = false, onStaged }: SkinEditorProps) {
  const t = useT();
  const nameId = useId();
  const server = useSkinServer();
  const editor = useSkinEditor(companion);
  const { staged, name, namesake, isBusy, isInGame, isNameWrong, isRenamed, error, done } = editor;
  const [source, setSource] = useState<'upload' | 'search'>('search');
  const { asks, ...press } = useSecondPress(editor.remove);
  const isClosed = isBusy || isInGame;
  const hasSkin = companion.skin.source !== 'none';

  const stage: typeof editor.stage = (skin) => {
    editor.stage(skin);
    onStaged?.(true);
  };
  async function take([file]: File[]): Promise<void> {
    const size = file && (await createImageBitmap(file).catch(() => null));
    const isSkin = size?.width === SKIN_SIDE && size.height === SKIN_SIDE;
    if (!file || !isSkin || file.type !== 'image/png') {
      return editor.setError(userFacingError('SKIN_FILE_INVALID'));
    }
    stage({ pngBase64: await toBase64(file), source: 'upload' });
  }

  const worn = () => {
    if (staged) return `data:image/png;base64,${staged.pngBase64}`;
    // Somebody else may have her name, and a skin.
    if (!hasSkin) return mannequin().toDataURL();
    return server && skinAddress(server, companion);
  };
  const [width, height] = compact ? [220, 320] : [288, 400];
  return (
    <div className={styles.editor} data-compact={compact || undefined}>
      <div className={styles.preview}>
        <Figure skin={worn()} name={companion.name} width={width} height={height} />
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
            onFiles={take}
            aria-label={t('Choose a skin')}
          >
            {(over) => (
              <>
                {over ? t('Drop to upload') : t('Drop a 64x64 PNG here, or click to browse')}
                <small className={styles.hint}>{t('Files stay on your computer.')}</small>
              </>
            )}
          </FileDrop>
        ) : (
          <AccountLookup
            initial={companion.skin.mojang_username}
            disabled={isClosed}
            onFound={stage}
          />
        )}
        <div className={styles.actions}>
          <Button
            kind={staged || isRenamed ? 'primary' : 'secondary'}
            disabled={!(staged || isRenamed) || isInGame || isNameWrong}
            busy={isBusy}
            onClick={() => editor.apply().then(() => onStaged?.(false))}
          >
            {isRenamed && !staged ? t('Save username') : t('Apply skin')}
          </Button>
          {hasSkin && (
            <Button kind="quiet" disabled={isInGame} aria-disabled={isBusy} {...press}>
              {asks ? t('Click again to remove') : t('Remove skin')}
            </Button>
          )}
          <SkinGenerateButton companion={companion} />
        </div>
        {isInGame && (
          <StatusLine state="warning">
            {t('Stop the bot before changing skin. Skin applies on next connect.')}
          </StatusLine>
        )}
        {error && <StatusLine state="failed">{error}</StatusLine>}
        {done && <StatusLine state="good">{done}</StatusLine>}
        <SetupReminder />
      </div>
    </div>
  );
}
