import { z } from 'zod';
/**
 * Beside each file of a release lies its signature, in the feed and on the device: under the file's
 * own name and this. The update tool looks for it there as well.
 */
export declare const SIGNATURE_SUFFIX = '.sig';
/** What a signature says of its file: a line with the Ed25519 signature, and below it this as JSON. */
declare const StatementSchema: z.ZodObject<
  {
    version: z.ZodString;
    sha512: z.ZodString;
  },
  z.core.$strip
>;
export type Statement = z.infer<typeof StatementSchema>;
export type Verdict =
  | {
      ok: true;
    }
  | {
      ok: false;
      reason: string;
    };
interface Expected {
  /** The version that the feed offered. */
  version: string;
  /** The version that runs: nothing older may take its place. */
  installed: string;
}
/** Whether a file is the release that it should be, made by whoever holds the project's key. */
export declare function verifyRelease(
  file: string,
  signature: string,
  { version, installed }: Expected,
): Promise<Verdict>;
export declare function sha512(file: string): Promise<string>;
