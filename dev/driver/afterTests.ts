import { afterAll, afterEach, expect } from 'vitest';
import { running } from './kez';

// Vitest runs this for each test file, while the files share their other modules.

afterEach(async ({ task }) => {
  const error = task.result?.errors?.[0];
  for (const kez of running.keys()) {
    const { log } = kez;
    if (error) error.message += `\n\nKez's log:\n${log}\nIts page:\n${await kez.describePage()}`;
    else expect(log, 'an error that nobody caught').not.toContain('uncaught: ');
  }
});

afterAll(async () => {
  for (const end of running.values()) await end();
});
