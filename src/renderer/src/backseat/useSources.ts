import { useEffect, useEffectEvent, useState } from 'react';
import type { BackseatSource } from '#shared/backseat/session';
import { kez } from '../link/kez';
import { Lifetime } from '../link/lifetime';
import { pickHintedSource } from './sources';

const HINT_POLL_MS = 3000;
const HINT_POLL_MAX_MS = 120_000;

/**
 * What can be shared, with pictures. While `isWaiting` it is asked for again until a window of one of
 * these names is among it.
 */
export function useSources(windowNames: readonly string[], isWaiting: boolean) {
  const [sources, setSources] = useState<BackseatSource[]>();
  const [failed, setFailed] = useState(false);
  const hasToWait = useEffectEvent(
    (listed: BackseatSource[]) =>
      isWaiting && windowNames.length > 0 && !pickHintedSource(listed, windowNames),
  );
  useEffect(() => {
    const life = new Lifetime();
    const until = Date.now() + HINT_POLL_MAX_MS;
    let listed: BackseatSource[] | undefined;
    async function list() {
      try {
        listed = await life.during(kez.backseatSources());
        setSources(listed);
      } catch {
        // What was listed before still counts.
        if (!listed) return setFailed(true);
      }
      if (hasToWait(listed) && Date.now() < until) life.after(HINT_POLL_MS, list);
    }
    void list();
    return () => life.end();
  }, []);
  return { sources, failed };
}
