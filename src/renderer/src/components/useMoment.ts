import { useCallback, useEffect, useState } from 'react';

/** Shows something only for a moment, such as "Saved". */
export function useMoment(ms = 1500): [shown: boolean, show: () => void] {
  const [times, setTimes] = useState(0);
  useEffect(() => {
    if (!times) return;
    const timer = setTimeout(setTimes, ms, 0);
    return () => clearTimeout(timer);
  }, [times, ms]);
  return [times > 0, useCallback(() => setTimes((before) => before + 1), [])];
}
