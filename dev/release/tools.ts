import { ensureGo } from '../go';
import { missingMono } from '../stardew/mono';
import type { Target } from './target';

/** Throws if a tool that a release for these systems needs is missing. */
export function checkTools(targets: readonly Target[]): void {
  const mono = missingMono();
  if (mono) throw new Error(`The mod for Stardew Valley: ${mono}.`);
  const isForWindows = targets.some(({ platform }) => platform === 'win32');
  if (isForWindows && !ensureGo()) {
    throw new Error('A release for Windows needs Go 1.19 or newer. Install it from go.dev.');
  }
}
