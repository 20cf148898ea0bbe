import { execFile } from 'node:child_process';
import { X509Certificate } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { basename } from 'node:path';
import { promisify } from 'node:util';

const CODE_SIGNING = '1.3.6.1.5.5.7.3.3';
/** How a signature names its timestamp: by RFC 3161, or in the older way. */
const TIMESTAMPS = ['060a2b060104018237030301', '06092a864886f70d010906'];

/**
 * Signs a program with the maker's certificate: runs KEZ_SIGN_COMMAND, followed by the path. Throws
 * if installed copies would refuse the signature.
 */
export async function signProgram(path: string): Promise<void> {
  const { KEZ_SIGN_COMMAND: command, KEZ_BUILD_PUBLISHER: publisher = '' } = process.env;
  if (!command) return;
  const name = basename(path);
  // Don't print the command, which may contain a password.
  await promisify(execFile)(`${command} "${path}"`, { shell: true }).catch(
    ({ stdout = '', stderr = '' }: { stdout?: string; stderr?: string }) => {
      throw new Error(`KEZ_SIGN_COMMAND failed for ${name}: ${stderr}${stdout}`);
    },
  );
  const problem = findSignatureProblem(await readFile(path), publisher);
  if (problem) throw new Error(`${name} ${problem}`);
}

/** Returns why installed copies would refuse a signed program, now or later. */
export function findSignatureProblem(program: Buffer, publisher: string): string | undefined {
  const signature = signatureOf(program);
  const signer = certificatesIn(signature).find(
    ({ ca, keyUsage }) => !ca && keyUsage?.includes(CODE_SIGNING),
  );
  if (!signer) return 'has no signature after KEZ_SIGN_COMMAND.';
  const owner = signer.toLegacyObject().subject.CN;
  if (owner !== publisher) {
    return `is signed by "${owner}", so KEZ_BUILD_PUBLISHER must be exactly that.`;
  }
  if (!TIMESTAMPS.some((id) => signature.includes(id, 0, 'hex'))) {
    return 'has no timestamp. Add one in KEZ_SIGN_COMMAND: without it, the signature ends with the certificate.';
  }
}

/** Returns the signature at the end of a Windows program. It is empty if there is none. */
function signatureOf(program: Buffer): Buffer {
  const header = program.readUInt32LE(0x3c) + 24;
  const is64Bit = program.readUInt16LE(header) === 0x20b;
  const place = header + (is64Bit ? 144 : 128);
  const start = program.readUInt32LE(place);
  return program.subarray(start, start + program.readUInt32LE(place + 4));
}

function certificatesIn(signature: Buffer): X509Certificate[] {
  const certificates: X509Certificate[] = [];
  // A certificate is a sequence of more than 255 bytes that begins with another one.
  const start = Buffer.from('3082', 'hex');
  for (let at = signature.indexOf(start); at >= 0; at = signature.indexOf(start, at + 1)) {
    if (signature.readUInt16BE(at + 4) !== 0x3082) continue;
    try {
      const end = at + 4 + signature.readUInt16BE(at + 2);
      certificates.push(new X509Certificate(signature.subarray(at, end)));
    } catch {
      // Other sequences begin in the same way.
    }
  }
  return certificates;
}
