import { COMPANION_DYNAMICS, type CompanionDynamic } from '#shared/preferences';

/** Returns the user's best-liked dynamic that no companion has yet, or a random one. */
export function resolveDynamic(
  ranking: readonly CompanionDynamic[] | null,
  granted: readonly string[],
  rng = Math.random,
): CompanionDynamic {
  const next = ranking?.find((dynamic) => !granted.includes(dynamic));
  if (next) return next;
  const any = COMPANION_DYNAMICS[Math.floor(rng() * COMPANION_DYNAMICS.length)];
  return (any ?? COMPANION_DYNAMICS[0]).value;
}
