import { useState } from 'react';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { type FileChoice, useFileChoice } from './useFileChoice';

export const IMAGE_ACCEPT = 'image/png,image/jpeg,image/webp';

/** Lets the user choose a picture file. */
export function useImageFile(
  onImage: (image: ImageBitmap) => void,
  /** Gets `null` when the user tries again. */
  onError: (error: string | null) => void,
): FileChoice & { isDecoding: boolean } {
  const t = useT();
  // A large photo takes seconds on a slow computer.
  const [isDecoding, setDecoding] = useState(false);

  async function decode(file: File): Promise<void> {
    onError(null);
    const advice = t('Pick an image file (PNG/JPG/WebP).');
    if (!file.type.startsWith('image/')) return onError(advice);
    setDecoding(true);
    try {
      onImage(await createImageBitmap(file));
    } catch {
      onError(sentences(t('Could not decode the picked file as an image.'), advice));
    }
    setDecoding(false);
  }

  return { ...useFileChoice(IMAGE_ACCEPT, (file) => void decode(file)), isDecoding };
}
