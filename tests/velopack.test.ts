import { execFile } from 'node:child_process';
import { copyFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, inject, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { hasGo } from '../dev/go';
import { installCopy, scriptedVersions } from '../dev/release/installedCopy';

const run = promisify(execFile);

test.skipIf(!hasGo())(
  'a version that an earlier run has downloaded replaces the old one',
  async () => {
    const main = join(inject('program'), 'dist/main/velopack.js');
    const kez = await startKez({
      variant: 'velopack',
      env: { KEZ_TEST_VERSION: '1.4.0' },
      async prepare(userData, { releases }) {
        const root = join(userData, '../../Kez');
        const versions = await scriptedVersions(
          releases.key.public,
          (version) =>
            `export BROWSER_SHELL_DEBUG_FILE="$HOME/devtools" KEZ_TEST_VERSION=${version}
exec "${process.execPath}" "${main}"`,
        );
        await installCopy(root, '1.4.0', versions);
        const feed = await releases.publish('1.5.0', versions('1.5.0'));
        const name = 'Kez-1.5.0-full.nupkg';
        for (const file of [name, `${name}.sig`]) {
          await copyFile(join(feed, 'velopack', file), join(root, 'packages', file));
        }
        await run(join(root, 'Update.exe'), ['stage', '--package', join(root, 'packages', name)]);
      },
    });
    expect(await kez.page.evaluate(() => window.kez.getVersion())).toBe('1.5.0');
  },
);
