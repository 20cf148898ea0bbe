import type { Character } from '#shared/character';
import { PixelPortrait } from '../components/PixelPortrait';

/** Whom a question is about; she doesn't like to hear it. */
export const Face = ({ companion }: { companion: Character }) => (
  <PixelPortrait
    aria-hidden
    looksDown
    seed={companion.id + companion.name}
    portraitImage={companion.portrait_image}
    size={56}
    style={{ borderRadius: 14 }}
  />
);
