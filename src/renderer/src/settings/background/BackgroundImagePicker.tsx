import { useState } from 'react';
import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../../components/Button';
import { portraitSrc, renewPortraitRef } from '../../components/portraitSrc';
import { useImageFile } from '../../components/useImageFile';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { usePreferences } from '../../stores/preferences';
import styles from './BackgroundImagePicker.module.css';
import { encodeBackground } from './encodeBackground';

const REFUSALS: Partial<Record<string, Message>> = {
  BACKGROUND_TOO_LARGE_DIM: msg('Picture is too big (max 4096x4096).'),
  BACKGROUND_TOO_LARGE: msg('File too large (max 4MB after resize).'),
  BACKGROUND_TOO_SHORT: msg('File looks empty.'),
  BACKGROUND_BAD_MAGIC: msg('Only PNG, JPEG, or WebP images are accepted.'),
};

/** Sets or removes the user's background picture. */
export function BackgroundImagePicker({ onError }: { onError: (error: string | null) => void }) {
  const t = useT();
  const shown = usePreferences((preferences) => preferences.background_image);
  const [isSaving, setSaving] = useState(false);

  async function run(work: () => Promise<string | null>, failure: string): Promise<void> {
    onError(null);
    setSaving(true);
    try {
      const name = await inProfile(work());
      usePreferences.setState({ background_image: name && renewPortraitRef(name) });
    } catch (reason) {
      const refusal = REFUSALS[codeOf(reason) ?? ''];
      onError(refusal ? t(refusal) : userFacingError(reason, failure));
    }
    setSaving(false);
  }

  const apply = (image: ImageBitmap) =>
    run(
      async () => kez.userApplyBackground(await encodeBackground(image)),
      t('Failed to set the background.'),
    );
  const remove = () =>
    run(() => kez.userRemoveBackground().then(() => null), t('Failed to remove the background.'));
  const { choose, input, isDecoding } = useImageFile(apply, onError);
  const busy = isDecoding || isSaving;

  return (
    <>
      {shown && (
        <img
          className={styles.preview}
          src={portraitSrc(shown) ?? undefined}
          alt={t('Background preview')}
        />
      )}
      <Button kind="secondary" size="sm" busy={busy} onClick={choose}>
        {busy ? t('Working…') : shown ? t('Change') : t('Upload')}
      </Button>
      {shown && (
        <Button kind="quiet" size="sm" aria-disabled={busy} onClick={remove}>
          {t('Remove')}
        </Button>
      )}
      {input}
    </>
  );
}
