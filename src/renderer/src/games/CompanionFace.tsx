import { PixelPortrait } from '../components/PixelPortrait';
import { useCompanion } from '../stores/companions';

interface CompanionFaceProps {
  characterId: string;
  size?: number;
  looksDown?: boolean;
  square?: boolean;
}

/** A companion's portrait for dialogs and games. */
export function CompanionFace({ characterId, size = 56, looksDown, square }: CompanionFaceProps) {
  const companion = useCompanion(characterId);
  if (!companion) return null;
  const { id, name, portrait_image } = companion;
  return (
    <PixelPortrait
      seed={id + name}
      portraitImage={portrait_image}
      size={size}
      looksDown={looksDown}
      round={!square}
      aria-hidden
    />
  );
}
