import { existsSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { app } from 'electron';
import { shippedPath } from '../../run/shipped';

/** A development run may use another helper. Tests do, to act on their own display. */
const otherHelper = () => (app.isPackaged ? undefined : process.env.KEZ_INPUT_HELPER);

/** Returns the path of the program that `MacInputHelper` runs. */
export const helperPath = (): string =>
  otherHelper() ?? fileURLToPath(new URL('./macInput.js', import.meta.url));

/** Whether the helper is installed. A Mac also needs the program that takes the pictures. */
export const helperAvailable = (): boolean =>
  existsSync(otherHelper() ?? shippedPath('mac-input/kez-mac-input'));
