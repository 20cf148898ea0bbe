import { useIsUnmounted } from '../components/useIsUnmounted';
import { sentences } from '../i18n/sentences';
import { profileCheck, profileStore } from '../link/profileStore';

/** An error of work that went on after the user had left its screen. */
export const useLateError = profileStore<string | null>(null);

/**
 * Returns a function that shows an error with `show`, or above every screen once this component has
 * closed. Then `what` says what has failed, if the error alone doesn't. Another profile doesn't show
 * it.
 */
export function useReport(show: (error: string) => void, what = ''): (error: string) => void {
  const isUnmounted = useIsUnmounted();
  const isProfileOpen = profileCheck();
  return (error) => {
    if (!isUnmounted.current) show(error);
    else if (isProfileOpen()) {
      useLateError.setState(error === what ? error : sentences(what, error));
    }
  };
}
