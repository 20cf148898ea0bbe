import { PixelPortrait } from '../components/PixelPortrait';
import { useCompanion } from '../stores/companions';

/** The companion whom a dialog is about. */
export function HerFace({ characterId, size = 56 }: { characterId: string; size?: number }) {
  const companion = useCompanion(characterId);
  if (!companion) return null;
  const { id, name, portrait_image } = companion;
  return (
    <PixelPortrait seed={id + name} portraitImage={portrait_image} size={size} round aria-hidden />
  );
}
