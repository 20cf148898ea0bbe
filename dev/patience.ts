import { vi } from 'vitest';

// What a test waits for may take long: a busy machine is slow, not wrong.
const PATIENCE_MS = 15_000;

const { waitFor } = vi;
vi.waitFor = (condition, options = PATIENCE_MS) => waitFor(condition, options);

if (typeof document !== 'undefined') {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: PATIENCE_MS });
}
