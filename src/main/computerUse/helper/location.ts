import { existsSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { app } from 'electron';
import { shippedPath } from '../../run/shipped';

/** A development run may name another helper, as tests do to act on their own display. */
const otherHelper = () => (app.isPackaged ? undefined : process.env.KEZ_INPUT_HELPER);

/** The program that acts for companions; `MacInputHelper` runs it. */
export const helperPath = (): string =>
  otherHelper() ?? fileURLToPath(new URL('./macInput.js', import.meta.url));

/** On a Mac, a program of its own takes the pictures. */
export const helperAvailable = (): boolean =>
  existsSync(otherHelper() ?? shippedPath('mac-input/kez-mac-input'));
