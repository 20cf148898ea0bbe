import type { OfferVia } from '#shared/rooms/stage';
import { kez } from '../../link/kez';

/**
 * Shows the desktop with a companion who has just moved in. She then offers to decorate. Set
 * `staged` if the window covers the desktop. Never rejects.
 */
export async function revealAndOffer(
  characterId: string,
  via: OfferVia,
  { staged = false } = {},
): Promise<void> {
  await kez
    .kezlinkStage(
      staged ? { action: 'exit', reveal: true } : { action: 'reveal', purpose: via, characterId },
    )
    .catch(() => {});
  kez.kezlinkOffer(characterId, via).catch(() => {});
}
