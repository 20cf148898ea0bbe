import {
  createHash,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  type KeyObject,
  sign,
  verify,
} from 'node:crypto';
import { readFile, writeFile } from 'node:fs/promises';
import { type ReleaseStatement, SIGNATURE_SUFFIX } from '#shared/releaseSignature';

export interface UpdateKey {
  /** A PKCS #8 key in base64. Outside this process, it is only in the environment. */
  secret: string;
  /** The public key, which the program contains as KEZ_BUILD_UPDATE_KEY. */
  public: string;
}

export function newUpdateKey(): UpdateKey {
  const { privateKey } = generateKeyPairSync('ed25519');
  return updateKey(privateKey.export({ type: 'pkcs8', format: 'der' }).toString('base64'));
}

export function updateKey(secret: string): UpdateKey {
  const key = readKey(secret);
  if (key?.asymmetricKeyType !== 'ed25519') {
    throw new Error('The key for updates must be an Ed25519 key, as the README makes one.');
  }
  return { secret, public: createPublicKey(key).export({ format: 'jwk' }).x ?? '' };
}

function readKey(secret: string): KeyObject | undefined {
  try {
    return secretKey(secret);
  } catch {
    return undefined;
  }
}

/** Writes the signature of a release's file beside it, and returns it. */
export async function signRelease(file: string, version: string, key: UpdateKey): Promise<string> {
  const sha512 = createHash('sha512')
    .update(await readFile(file))
    .digest('hex');
  const publisher = process.env.KEZ_BUILD_PUBLISHER || undefined;
  const statement: ReleaseStatement = { version, sha512, publisher };
  const text = JSON.stringify(statement);
  const signature = sign(null, Buffer.from(text), secretKey(key.secret)).toString('base64');
  const signed = `${signature}\n${text}`;
  await writeFile(`${file}${SIGNATURE_SUFFIX}`, signed);
  return signed;
}

/** Returns the statement of a signature, or undefined if another key has signed it. */
export function readSigned(signed: string, { secret }: UpdateKey): ReleaseStatement | undefined {
  const [signature = '', text = ''] = signed.split('\n');
  const isOurs = verify(
    null,
    Buffer.from(text),
    createPublicKey(secretKey(secret)),
    Buffer.from(signature, 'base64'),
  );
  return isOurs ? JSON.parse(text) : undefined;
}

const secretKey = (secret: string) =>
  createPrivateKey({ key: Buffer.from(secret, 'base64'), type: 'pkcs8', format: 'der' });
