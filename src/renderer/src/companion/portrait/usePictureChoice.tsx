import { type ReactNode, useState } from 'react';
import type { PictureUpload } from '#shared/ipc/companions';
import { useImageFile } from '../../components/useImageFile';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import type { Shape } from './crop';
import { encodePortrait } from './encodePortrait';
import { PortraitCropModal } from './PortraitCropModal';

interface PictureChoice {
  choose: () => void;
  busy: boolean;
  error: string | null;
  /** Runs another action on the picture, such as removing it, unless one is in progress. */
  run: (work: () => Promise<void>, failure: string) => Promise<void>;
  /** The file chooser and the dialog, which the caller has to render. */
  parts: ReactNode;
}

/** Lets the user choose and crop a picture, and stores it. */
export function usePictureChoice(
  shape: Shape,
  store: (picture: PictureUpload) => Promise<void>,
): PictureChoice {
  const t = useT();
  const [image, setImage] = useState<ImageBitmap | null>(null);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const { choose, input, isDecoding } = useImageFile(setImage, setError);

  async function run(work: () => Promise<void>, failure: string): Promise<void> {
    setError(null);
    setBusy(true);
    await work().catch((reason) => setError(userFacingError(reason, failure)));
    setBusy(false);
  }

  async function apply(picture: OffscreenCanvas): Promise<void> {
    await run(async () => store(await encodePortrait(picture)), t('Failed to apply portrait.'));
    setImage(null);
  }

  return {
    choose,
    busy: busy || isDecoding,
    error,
    run,
    parts: (
      <>
        {input}
        {image && (
          <PortraitCropModal
            image={image}
            shape={shape}
            busy={busy}
            onCancel={() => setImage(null)}
            onConfirm={apply}
          />
        )}
      </>
    ),
  };
}
