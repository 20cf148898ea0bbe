import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import type { View } from '../../stores/places';
import { useUiStore, wayTo } from '../../stores/uiStore';

/**
 * Makes a button open the creation of a companion. At the daily limit, it shows a dialog instead.
 */
export const creationLink = (view: View) => ({
  ...wayTo(view),
  async onClick() {
    const { navigate, openModal } = useUiStore.getState();
    const quota = await inProfile(kez.checkCreateQuota()).catch(() => null);
    if (quota?.blocked) openModal({ kind: 'creation-limit', resetsAt: quota.resetsAt });
    else if (quota) navigate(view);
  },
});
