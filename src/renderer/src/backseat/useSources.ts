import { useEffect, useEffectEvent, useState } from 'react';
import type { BackseatSource } from '#shared/backseat/session';
import { kez } from '../link/kez';
import { Lifetime } from '../link/lifetime';
import { pickHintedSource } from './sources';

const HINT_POLL_MS = 3000;
const HINT_POLL_MAX_MS = 120_000;

/**
 * Returns what can be shared, with thumbnails. While `isWaiting`, refreshes the list until it has a
 * window with one of these names.
 */
export function useSources(windowNames: readonly string[], isWaiting: boolean) {
  const [sources, setSources] = useState<BackseatSource[]>();
  const [failed, setFailed] = useState(false);
  const shouldReload = useEffectEvent(
    (listed: BackseatSource[]) =>
      isWaiting && windowNames.length > 0 && !pickHintedSource(listed, windowNames),
  );
  useEffect(() => {
    const life = new Lifetime();
    const deadline = Date.now() + HINT_POLL_MAX_MS;
    let listed: BackseatSource[] | undefined;
    async function load() {
      try {
        listed = await life.during(kez.backseatSources());
        setSources(listed);
      } catch {
        // Keep an older list if there is one.
        if (!listed) return setFailed(true);
      }
      if (shouldReload(listed) && Date.now() < deadline) life.after(HINT_POLL_MS, load);
    }
    void load();
    return () => life.end();
  }, []);
  return { sources, failed };
}
