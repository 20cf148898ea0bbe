/** Returns the name of the update file for Windows. */
export const windowsPackageName = (version: string): string => `Kez-${version}-full.nupkg`;
