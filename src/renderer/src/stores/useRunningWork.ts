import { profileStore } from '../link/profileStore';

const useWorkStore = profileStore<Readonly<Record<string, unknown>>>({});

/**
 * Returns which work is running, and a function that sets it; `null` for none. Unlike `useState`,
 * it is still known when the user closes the component and returns to it.
 */
export function useRunningWork<Work>(key: string) {
  const work = useWorkStore((works) => works[key] as Work | undefined) ?? null;
  const setWork = (next: Work | null) => useWorkStore.setState({ [key]: next ?? undefined });
  return [work, setWork] as const;
}
