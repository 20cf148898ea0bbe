import type { FirstMoment } from '#shared/firstMoment';
import type { VisionFlag } from '#shared/models';

/** Returns the companion for the first moment; `null` if the user skipped the tour. */
export const firstMomentCompanion = (
  { tutorial, characterId }: { tutorial: boolean; characterId: string | null },
  fallbackId: string,
): string | null => (tutorial ? (characterId ?? fallbackId) : null);

interface Conditions {
  /** The user has a Minecraft world open to others. */
  lanOpen?: boolean;
  mcInstalled?: boolean;
  /** The companion can watch the user play. */
  backseatOk?: boolean;
}

interface Plan {
  primary: FirstMoment;
  minecraft: boolean;
  backseat: boolean;
}

export const planFirstMoment = ({ lanOpen, mcInstalled, backseatOk }: Conditions): Plan => ({
  primary: lanOpen ? 'minecraft' : backseatOk ? 'backseat' : 'chess',
  minecraft: Boolean(lanOpen || mcInstalled),
  backseat: Boolean(backseatOk),
});

/** Returns all offers, the most important first. */
export function firstMomentButtons({ primary, minecraft, backseat }: Plan): FirstMoment[] {
  const others = [backseat && 'backseat', minecraft && 'minecraft', 'chess'] as const;
  return [primary, ...others.filter((it) => it && it !== primary), 'call'] as FirstMoment[];
}

/** Unknown models get the benefit of the doubt. */
export const visionBlocked = (vision: VisionFlag): boolean => vision === 'no';
