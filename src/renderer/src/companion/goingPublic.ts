import { profileStore } from '../link/profileStore';

/** The companion who becomes public once the user has written a description. */
export const useGoingPublic = profileStore<{ waiting: string | null }>({ waiting: null });
