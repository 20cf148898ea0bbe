import { CodedError } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import type { RendererSettableKey } from '#shared/configOwners';
import { kez } from '../link/kez';
import { profileOfNow } from '../link/profileStore';

let queue: Promise<unknown> = Promise.resolve();

/**
 * Changes the configuration. Each change reads what the one before has saved. One that another
 * profile overtakes fails.
 */
export function changeConfig(
  change: (config: UserConfig) => Partial<Pick<UserConfig, RendererSettableKey>>,
): Promise<void> {
  const isOpen = profileOfNow();
  const saved = queue.then(async () => {
    const config = await kez.getConfig();
    if (!isOpen()) throw new CodedError('ACCOUNT_SWITCHING');
    const changes = change(config);
    await kez.saveConfig({ ...config, ...changes, changed: Object.keys(changes) });
  });
  queue = saved.catch(() => {});
  return saved;
}
