/**
 * Beside each file of a release lies its signature, in the feed and on the device: under the file's
 * own name and this. The update tool looks for it there as well.
 */
export const SIGNATURE_SUFFIX = '.sig';

/** What a signature says of its file: a line with the Ed25519 signature, and below it this as JSON. */
export interface ReleaseStatement {
  version: string;
  /** The file's digest, in hexadecimal digits. */
  sha512: string;
}
