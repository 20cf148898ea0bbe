import { type Message, msg } from '#shared/i18n/message';
import { kez } from '../link/kez';

const NOTES: Partial<Record<string, Message>> = {
  win32: msg(
    'Could not change this setting. Turn Kez on in Windows Settings > Apps > Startup, or in Task Manager > Startup apps.',
  ),
  darwin: msg('Could not change this setting. Add Kez in System Settings > General > Login Items.'),
};

/** Returns where the user can change the setting if the program can't. */
export const openAtLoginFailNote = (): Message =>
  NOTES[kez.platform] ?? msg('Could not change this setting. Try again.');
