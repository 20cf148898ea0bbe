import { Component, type ReactNode } from 'react';
import { Failure } from './Failure';

interface ScreenBoundaryProps {
  /** Identifies the shown content. A new value clears the failure. */
  screen?: unknown;
  /** Wraps the failure, if it needs more than the screen's place. */
  around?: (failure: ReactNode) => ReactNode;
  children: ReactNode;
}

interface FailureState {
  screen?: unknown;
  error: unknown;
}

/**
 * Shows a failure in place of a screen that throws, and keeps the rest of the window. Mount it outside
 * the screen, which may also throw while it unmounts.
 */
export class ScreenBoundary extends Component<ScreenBoundaryProps, FailureState> {
  override state: FailureState = { error: null };

  static getDerivedStateFromProps = ({ screen }: ScreenBoundaryProps, before: FailureState) =>
    screen === before.screen ? null : { screen, error: null };

  static getDerivedStateFromError = (error: unknown) => ({ error });

  override render() {
    const { error } = this.state;
    const { around = (failure) => failure, children } = this.props;
    if (error === null) return children;
    return around(<Failure error={error} onRetry={() => this.setState({ error: null })} />);
  }
}
