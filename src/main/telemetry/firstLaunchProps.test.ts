/*
 * Checks how the path of the executable is turned into a location on macOS, and that other
 * platforms report no location.
 */
import { expect, test } from 'vitest';
import { currentFirstLaunchEnv, installerFirstLaunchProps } from './firstLaunchProps';

test.each([
  ['/private/var/folders/x/AppTranslocation/1/d/Kez.app/Contents/MacOS/Kez', 'translocated'],
  ['/Volumes/Kez/Kez.app/Contents/MacOS/Kez', 'volume'],
  ['/Users/ann/Downloads/Kez.app/Contents/MacOS/Kez', 'downloads'],
  ['/Users/ann/Desktop/Kez.app/Contents/MacOS/Kez', 'other'],
])('on macOS, %s is in "%s"', (executable, app_location) => {
  // The remaining values come from the machine that runs the test; only the home folder, the
  // executable and the platform are fixed.
  const env = { ...currentFirstLaunchEnv(), home: '/Users/ann', executable };
  expect(installerFirstLaunchProps({ ...env, platform: 'darwin' })).toMatchObject({ app_location });
  expect(installerFirstLaunchProps({ ...env, platform: 'win32' })).not.toHaveProperty(
    'app_location',
  );
});
