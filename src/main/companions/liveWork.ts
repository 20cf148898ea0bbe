/** What goes on about companions right now, by the folder of their memory. */
const live = new Map<string, Set<() => void>>();

/**
 * `end` is called when the companion goes, or has to forget: from then on the work must store and
 * show nothing. Call the answer once the work is done.
 */
export function endsWithCompanion(memoryDir: string, end: () => void): () => void {
  const endings = live.get(memoryDir) ?? new Set();
  live.set(memoryDir, endings.add(end));
  return () => {
    endings.delete(end);
    if (endings.size === 0 && live.get(memoryDir) === endings) live.delete(memoryDir);
  };
}

export function endCompanionWork(memoryDir: string): void {
  for (const end of live.get(memoryDir) ?? []) end();
}
