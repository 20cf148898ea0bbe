/**
 * The ending of a signature's file name. In the feed and on the device, each file of a release has
 * a signature beside it. The update tool reads it there.
 */
export const SIGNATURE_SUFFIX = '.sig';

/** The content of a signature file: a line with the Ed25519 signature, then this record as JSON. */
export interface ReleaseStatement {
  version: string;
  /** The file's digest in hexadecimal. */
  sha512: string;
  /** The owner of the certificate that signed the programs for Windows, if they are signed. */
  publisher?: string;
}
