import { profileStore } from '../../link/profileStore';
import { tipDone } from './profileFlags';

/** What has become of the tip about rooms since the program began. */
const useTipStore = profileStore({ isShown: false, isRetired: false });

export const useTipRetired = () => useTipStore(({ isRetired }) => isRetired) || tipDone.isSet();

/** The user has found the room, or doesn't want to hear of it again. */
export function retireTip(): void {
  tipDone.set();
  useTipStore.setState({ isRetired: true });
}

/** True the first time only. */
export function noteTipShown(): boolean {
  const { isShown } = useTipStore.getState();
  useTipStore.setState({ isShown: true });
  return !isShown;
}
