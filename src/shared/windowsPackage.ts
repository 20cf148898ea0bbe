/** The file that brings a version to installed copies on Windows, in the feed and on the device. */
export const windowsPackageName = (version: string): string => `Kez-${version}-full.nupkg`;
