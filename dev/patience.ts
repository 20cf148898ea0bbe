import { vi } from 'vitest';
import { waitMs } from './waitMs';

const PATIENCE_MS = waitMs(20_000);

const { waitFor } = vi;
vi.waitFor = (condition, options = PATIENCE_MS) => waitFor(condition, options);

if (typeof document !== 'undefined') {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: PATIENCE_MS });
}
