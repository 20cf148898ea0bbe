import { INTERRUPT_KINDS, type InterruptCounts, type InterruptKind } from '#shared/calls';

const none = () => Object.fromEntries(INTERRUPT_KINDS.map((kind) => [kind, 0])) as InterruptCounts;

/** Counts how often companions were talked over, for each since she joined. */
export function createInterruptStats() {
  const total = none();
  const before = new Map<string, InterruptCounts>();
  return {
    note(kind: InterruptKind): void {
      total[kind]++;
    },
    join: (characterId: string) => void before.set(characterId, { ...total }),
    take(characterId: string): InterruptCounts {
      const since = before.get(characterId) ?? none();
      before.delete(characterId);
      const counts = INTERRUPT_KINDS.map((kind) => [kind, total[kind] - since[kind]]);
      return Object.fromEntries(counts) as InterruptCounts;
    },
  };
}
