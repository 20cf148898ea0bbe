import { useDataStore } from './dataStore';

/** A short text that each account keeps on this computer. */
export function profileNote(name: string) {
  const key = () => `${name}.${useDataStore.getState().scope}`;
  return {
    read: () => localStorage.getItem(key()),
    write(text: string): void {
      try {
        localStorage.setItem(key(), text);
      } catch (error) {
        // The storage is full: what is noted here may happen once more, and nothing stops for it.
        console.warn(`${name} isn't kept:`, error);
      }
    },
  };
}
