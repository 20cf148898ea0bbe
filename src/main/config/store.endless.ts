// Changes the settings of many profiles until the test kills this process. Prints each profile's
// count after each change.
import { _setUserDataOverride } from '../profile/scope';
import { updateConfig } from './store';

const [root = '', ...scopes] = process.argv.slice(2);
_setUserDataOverride(root);
for (const scope of scopes) void count(scope);

async function count(scope: string): Promise<void> {
  for (;;) {
    const { total_playtime_ms } = await updateConfig(
      (config) => {
        const total = config.total_playtime_ms + 1;
        return { ...config, total_playtime_ms: total, preferred_name: `after ${total}` };
      },
      { scope },
    );
    process.stdout.write(`${scope} ${total_playtime_ms}\n`);
  }
}
