/** Returns the name of the update file for Windows, in the feed and on the device. */
export const windowsPackageName = (version: string): string => `Kez-${version}-full.nupkg`;
