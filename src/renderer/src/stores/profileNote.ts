import { useDataStore } from './dataStore';

/** A short text, stored on this computer for each account. */
export function profileNote(name: string) {
  const key = () => `${name}.${useDataStore.getState().scope}`;
  return {
    read: () => localStorage.getItem(key()),
    write(text: string): void {
      try {
        localStorage.setItem(key(), text);
      } catch (error) {
        // The storage may be full. Losing the note only means that something is shown again.
        console.warn(`${name} isn't kept:`, error);
      }
    },
  };
}
