import { createHash, createPublicKey, verify } from 'node:crypto';
import { createReadStream } from 'node:fs';
import { pipeline } from 'node:stream/promises';
import semver from 'semver';
import { z } from 'zod';
import type { ReleaseStatement } from '#shared/releaseSignature';

const StatementSchema = z.object({ version: z.string(), sha512: z.string() });

export type Verdict = { ok: true } | { ok: false; reason: string };

interface Expected {
  /** The version that the feed offered. */
  version: string;
  /** The running version. Older ones are refused. */
  installed: string;
}

const refuse = (reason: string): Verdict => ({ ok: false, reason });

/**
 * Verifies that a file is the expected release, signed with the project's key. `signature` is the
 * content of the file beside it that ends in `SIGNATURE_SUFFIX`.
 */
export async function verifyRelease(
  file: string,
  signature: string,
  expected: Expected,
): Promise<Verdict> {
  try {
    return verifyDigest(await sha512(file), signature, expected);
  } catch (error) {
    return refuse(`it can't be read (${(error as Error).message})`);
  }
}

/** Like `verifyRelease`, for a file whose SHA-512 is known, in hexadecimal. */
export function verifyDigest(
  digest: string,
  signature: string,
  { version, installed }: Expected,
): Verdict {
  const statement = signedStatement(signature);
  if (typeof statement === 'string') return refuse(statement);
  if (statement.version !== version) return refuse(`it is ${statement.version}, not ${version}`);
  if (!semver.valid(version)) return refuse(`${version} is no version`);
  if (semver.lt(version, installed)) return refuse(`${version} is older than ${installed}`);
  return digest === statement.sha512 ? { ok: true } : refuse('it was changed');
}

function signedStatement(signature: string): ReleaseStatement | string {
  // A release has its key built in. Only development runs use `KEZ_UPDATE_KEY`.
  const key = process.env.KEZ_BUILD_UPDATE_KEY || process.env.KEZ_UPDATE_KEY;
  if (!key) return 'this build knows no key for updates';
  const end = signature.indexOf('\n');
  const [signed, text] = [signature.slice(0, end), signature.slice(end + 1)];
  const publicKey = createPublicKey({
    key: { kty: 'OKP', crv: 'Ed25519', x: key },
    format: 'jwk',
  });
  if (end < 0 || !verify(null, Buffer.from(text), publicKey, Buffer.from(signed, 'base64'))) {
    return 'its signature is not ours';
  }
  return StatementSchema.parse(JSON.parse(text));
}

async function sha512(file: string): Promise<string> {
  const hash = createHash('sha512');
  await pipeline(createReadStream(file), hash);
  return hash.digest('hex');
}
