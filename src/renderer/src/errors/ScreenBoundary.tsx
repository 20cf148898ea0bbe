import { Component, type ReactNode } from 'react';
import { Failure } from './Failure';

interface ScreenBoundaryProps {
  /** What the failure's words stand in, where a screen's own place isn't it. */
  around?: (failure: ReactNode) => ReactNode;
  children: ReactNode;
}

/** Keeps a screen that fails from taking the whole window with it. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { error: unknown }> {
  override state = { error: null };

  static getDerivedStateFromError = (error: unknown) => ({ error });

  override render() {
    const { error } = this.state;
    const { around = (failure) => failure, children } = this.props;
    if (error === null) return children;
    return around(<Failure error={error} onRetry={() => this.setState({ error: null })} />);
  }
}
