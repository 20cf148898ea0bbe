import { create } from 'zustand';
import { kez } from './kez';

const endings = new Set<() => void>();
const resets = new Set<() => void>();
let profile = 0;

/** A store of what belongs to one account. It is as at first when another profile opens. */
export function profileStore<State>(first: State) {
  const useStore = create<State>()(() => first);
  resets.add(() => useStore.setState(first, true));
  return useStore;
}

/**
 * `end` ends what goes on for an account as soon as it leaves, while the stores still hold what is
 * theirs. At times it is called twice.
 */
export const onProfileEnd = (end: () => void) => void endings.add(end);

/** Returns a function that tells whether this profile is still open. */
export function profileCheck(): () => boolean {
  const now = profile;
  return () => now === profile;
}

/**
 * Waits for an answer as long as the profile is open in which it was asked for. In another one the
 * code that waits never goes on.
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
  // Also what began since, or all if the first word was lost.
  endAll();
  profile++;
  for (const reset of resets) reset();
});
