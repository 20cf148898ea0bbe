import { CodedError } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import type { RendererSettableKey } from '#shared/configOwners';
import { kez } from '../link/kez';
import { profileOfNow } from '../link/profileStore';

let queue: Promise<unknown> = Promise.resolve();

/**
 * Changes the configuration. It is saved as a whole, so each change reads it after the one before
 * has been saved, or two close ones would undo each other. One that another profile overtakes fails.
 */
export function changeConfig(
  change: (config: UserConfig) => Partial<Pick<UserConfig, RendererSettableKey>>,
): Promise<void> {
  const isOpen = profileOfNow();
  const saved = queue.then(async () => {
    const config = await kez.getConfig();
    if (!isOpen()) throw new CodedError('ACCOUNT_SWITCHING');
    await kez.saveConfig({ ...config, ...change(config) });
  });
  queue = saved.catch(() => {});
  return saved;
}
