import { msg } from '#shared/i18n/message';
import { errorMessageOf } from '#shared/ipc/rejection';
import { codesOf, isLate, isOutOfReach } from '../../../service/reach';
import { FabricOutOfReach } from './fabricMeta';

/** Returns what the user can do about a failure, or else the error's own message. */
export function explain(error: unknown): string {
  const has = (...codes: string[]) => codesOf(error).some((code) => codes.includes(code));
  if (has('ENOSPC', 'EDQUOT')) {
    return msg('There is no space left on the disk. Make some room, then try again.');
  }
  if (has('EPERM', 'EACCES', 'EBUSY', 'EROFS')) {
    return msg(
      "Kez isn't allowed to change one of Minecraft's files. Close the game and its launcher, then try again.",
    );
  }
  if (has('PROFILES_DAMAGED')) {
    return msg(
      "The Minecraft Launcher's list of profiles is damaged. Open the launcher once, quit it, and try again.",
    );
  }
  if (error instanceof FabricOutOfReach || isOutOfReach(error) || isLate(error)) {
    return msg(
      "You're offline, or a server that the setup needs is down. Check your connection, then try again.",
    );
  }
  return errorMessageOf(error);
}
