import { Component, type ReactNode } from 'react';
import { Failure } from './Failure';

interface ScreenBoundaryProps {
  /** What is shown, as the same value as long as it is; a failure ends with it. */
  screen?: unknown;
  /** What the failure's words stand in, where a screen's own place isn't it. */
  around?: (failure: ReactNode) => ReactNode;
  children: ReactNode;
}

interface Failing {
  screen?: unknown;
  error: unknown;
}

/**
 * Keeps a screen that fails from taking the whole window with it. It has to outlast the screen, which
 * may fail as it leaves.
 */
export class ScreenBoundary extends Component<ScreenBoundaryProps, Failing> {
  override state: Failing = { error: null };

  static getDerivedStateFromProps = ({ screen }: ScreenBoundaryProps, before: Failing) =>
    screen === before.screen ? null : { screen, error: null };

  static getDerivedStateFromError = (error: unknown) => ({ error });

  override render() {
    const { error } = this.state;
    const { around = (failure) => failure, children } = this.props;
    if (error === null) return children;
    return around(<Failure error={error} onRetry={() => this.setState({ error: null })} />);
  }
}
