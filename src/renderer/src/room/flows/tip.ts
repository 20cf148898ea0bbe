import { profileStore } from '../../link/profileStore';
import { tipDone } from './profileFlags';

/** Whether the tip about rooms was shown or dismissed in this run. */
const useTipStore = profileStore({ isShown: false, isRetired: false });

export const useTipRetired = () => useTipStore(({ isRetired }) => isRetired) || tipDone.isSet();

/** Ends the tip for good: the user has found the room or dismissed the tip. */
export function retireTip(): void {
  tipDone.set();
  useTipStore.setState({ isRetired: true });
}

/** Notes that the tip was shown. Returns `true` only the first time. */
export function noteTipShown(): boolean {
  const { isShown } = useTipStore.getState();
  useTipStore.setState({ isShown: true });
  return !isShown;
}
