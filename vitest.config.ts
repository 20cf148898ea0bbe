import { join } from 'node:path';
import { defineConfig } from 'vitest/config';

const electron = join(import.meta.dirname, 'platform/browser-shell/main.ts');

export default defineConfig({
  resolve: { alias: { electron } },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{src,bridge,platform,dev}/**/*.test.{ts,tsx}'],
        },
      },
      { extends: true, test: { name: 'program', include: ['tests/**/*.test.ts'] } },
    ],
  },
});
