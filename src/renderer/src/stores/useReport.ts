import { useIsUnmounted } from '../components/useIsUnmounted';
import { useSaveFailure } from './preferences';

/**
 * Returns a function that shows an error with `show`, or above every screen once this component has
 * closed. Use it for work that goes on after the user has left.
 */
export function useReport(show: (error: string) => void): (error: string) => void {
  const isUnmounted = useIsUnmounted();
  return (error) => (isUnmounted.current ? useSaveFailure.setState(error) : show(error));
}
