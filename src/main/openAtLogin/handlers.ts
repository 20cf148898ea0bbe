/*
 * Connects the IPC channels for reading and changing the login item to the setting, as soon as the
 * module is imported.
 */
import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { openAtLoginState, setOpenAtLogin } from './setting';

/**
 * An unknown `surface` becomes "settings", but `enabled` must be a boolean.
 */
const ChoiceSchema = z.object({
  enabled: z.boolean('KEZLINK_BAD_ARGS'),
  surface: z.enum(['setup', 'settings']).catch('settings'),
});

handle(IpcChannel.kezlink.loginItemGet, [], openAtLoginState);
handle(IpcChannel.kezlink.loginItemSet, [ChoiceSchema], ({ enabled, surface }) =>
  setOpenAtLogin(enabled, surface),
);
