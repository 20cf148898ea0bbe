import type { FirstMoment } from '#shared/firstMoment';
import type { VisionFlag } from '#shared/models';

/** Whom somebody new talks to once they have been shown around; nobody without that. */
export const firstMomentCompanion = (
  { tutorial, characterId }: { tutorial: boolean; characterId: string | null },
  fallbackId: string,
): string | null => (tutorial ? (characterId ?? fallbackId) : null);

interface Chances {
  /** They have a Minecraft world open to others. */
  lanOpen?: boolean;
  mcInstalled?: boolean;
  /** The companion can watch them play. */
  backseatOk?: boolean;
}

interface Plan {
  /** What is offered first. */
  primary: FirstMoment;
  minecraft: boolean;
  backseat: boolean;
}

export const planFirstMoment = ({ lanOpen, mcInstalled, backseatOk }: Chances): Plan => ({
  primary: lanOpen ? 'minecraft' : backseatOk ? 'backseat' : 'chess',
  minecraft: Boolean(lanOpen || mcInstalled),
  backseat: Boolean(backseatOk),
});

/** All that is offered, in its order. */
export function firstMomentButtons({ primary, minecraft, backseat }: Plan): FirstMoment[] {
  const others = [backseat && 'backseat', minecraft && 'minecraft', 'chess'] as const;
  return [primary, ...others.filter((it) => it && it !== primary), 'call'] as FirstMoment[];
}

/** Only a model that is known to see nothing can't be shown a game. */
export const visionBlocked = (vision: VisionFlag): boolean => vision === 'no';
