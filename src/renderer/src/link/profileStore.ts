import { create } from 'zustand';
import { kez } from './kez';

const endings = new Set<() => void>();
const resets = new Set<() => void>();
let profile = 0;

/** Creates a store for data of one account. It is reset when another profile opens. */
export function profileStore<State>(initial: State) {
  const useStore = create<State>()(() => initial);
  resets.add(() => useStore.setState(initial, true));
  return useStore;
}

/** Calls `end` when the profile closes, before its stores are reset. It may be called twice. */
export const onProfileEnd = (end: () => void) => void endings.add(end);

/** Returns a function that tells whether this profile is still open. */
export function profileCheck(): () => boolean {
  const now = profile;
  return () => now === profile;
}

/**
 * Waits for an answer while the same profile is open. After a change of the profile, the promise
 * never settles.
 */
export function inProfile<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const isOpen = profileCheck();
  return new Promise((resolve, reject) => {
    answer.then(
      (value) => isOpen() && resolve(value),
      (error) => isOpen() && reject(error),
    );
  });
}

function endAll(): void {
  for (const end of endings) {
    try {
      end();
    } catch (error) {
      console.error('something of the last account did not end:', error);
    }
  }
}

kez.onScopeEnding(endAll);
kez.onScopeChanged(() => {
  // End what has started since `onScopeEnding`, or everything if that event was missed.
  endAll();
  profile++;
  for (const reset of resets) reset();
});
