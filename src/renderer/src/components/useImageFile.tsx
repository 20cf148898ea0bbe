import { type ReactNode, useRef } from 'react';
import { useT } from '../i18n/lang';

interface ImageFile {
  choose: () => void;
  /** Has to be drawn somewhere. */
  input: ReactNode;
}

/** Has the user choose a picture among their files. */
export function useImageFile(
  onImage: (image: ImageBitmap) => void,
  /** Gets null when the user tries anew. */
  onError: (error: string | null) => void,
): ImageFile {
  const t = useT();
  const chooser = useRef<HTMLInputElement>(null);

  async function take(file: File): Promise<void> {
    onError(null);
    if (!file.type.startsWith('image/')) return onError(t('Pick an image file (PNG/JPG/WebP).'));
    try {
      onImage(await createImageBitmap(file));
    } catch {
      onError(t('Could not decode the picked file as an image.'));
    }
  }

  return {
    choose: () => chooser.current?.click(),
    input: (
      <input
        ref={chooser}
        type="file"
        hidden
        accept="image/png,image/jpeg,image/webp"
        onChange={({ target }) => {
          const [file] = target.files ?? [];
          if (file) void take(file);
          // The same file can be chosen again.
          target.value = '';
        }}
      />
    ),
  };
}
