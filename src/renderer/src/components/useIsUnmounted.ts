import { useEffect, useRef } from 'react';

/** Returns a reference that is true once the component has closed. */
export function useIsUnmounted() {
  const isUnmounted = useRef(false);
  useEffect(() => {
    isUnmounted.current = false;
    return () => {
      isUnmounted.current = true;
    };
  }, []);
  return isUnmounted;
}
