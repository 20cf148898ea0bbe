import { CodedError } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import type { RendererSettableKey } from '#shared/configOwners';
import { kez } from '../link/kez';
import { profileCheck } from '../link/profileStore';
import { useDataStore } from './dataStore';

let queue: Promise<unknown> = Promise.resolve();

type Changes = Partial<Pick<UserConfig, RendererSettableKey>>;

/**
 * Changes the configuration, one change after the other. Pass a function if the change depends on
 * the current values. Rejects if another profile opens first.
 */
export function changeConfig(change: Changes | ((config: UserConfig) => Changes)): Promise<void> {
  const isOpen = profileCheck();
  const { scope } = useDataStore.getState();
  const saved = queue.then(async () => {
    const config = typeof change === 'function' && (await kez.getConfig());
    if (!isOpen()) throw new CodedError('ACCOUNT_SWITCHING');
    await kez.saveConfig(
      config ? { ...change(config), read_in: config.read_in } : { ...change, read_in: scope },
    );
  });
  queue = saved.catch(() => {});
  return saved;
}
