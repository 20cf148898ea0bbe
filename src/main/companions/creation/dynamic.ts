import { COMPANION_DYNAMICS, type CompanionDynamic } from '#shared/preferences';

/** The best liked kind of company that no companion offers yet; any when there is none. */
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
