import { profileStore } from '../link/profileStore';

/** The companion that becomes public as soon as she has a description. */
export const useGoingPublic = profileStore<{ waiting: string | null }>({ waiting: null });
