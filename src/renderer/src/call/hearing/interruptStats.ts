import { INTERRUPT_KINDS, type InterruptCounts, type InterruptKind } from '#shared/calls';

const zeroCounts = () =>
  Object.fromEntries(INTERRUPT_KINDS.map((kind) => [kind, 0])) as InterruptCounts;

/** Counts interruptions. Each companion gets those since she joined. */
export function createInterruptStats() {
  const total = zeroCounts();
  const countsAtJoin = new Map<string, InterruptCounts>();
  return {
    note(kind: InterruptKind): void {
      total[kind]++;
    },
    join: (characterId: string) => void countsAtJoin.set(characterId, { ...total }),
    take(characterId: string): InterruptCounts {
      const since = countsAtJoin.get(characterId) ?? zeroCounts();
      countsAtJoin.delete(characterId);
      const counts = INTERRUPT_KINDS.map((kind) => [kind, total[kind] - since[kind]]);
      return Object.fromEntries(counts) as InterruptCounts;
    },
  };
}
