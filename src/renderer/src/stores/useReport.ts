import { useIsUnmounted } from '../components/useIsUnmounted';
import { sentences } from '../i18n/sentences';
import { profileCheck, profileStore } from '../link/profileStore';

/** Errors that no screen shows, such as those of work whose screen the user has left. */
export const useLateError = profileStore<string | null>(null);

/** Shows an error above every screen, after those that the user hasn't dismissed. */
export const showLateError = (error: string) =>
  useLateError.setState((shown) => {
    if (shown === null) return error;
    return shown.includes(error) ? shown : sentences(shown, error);
  });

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
    else if (isProfileOpen()) showLateError(error === what ? error : sentences(what, error));
  };
}
