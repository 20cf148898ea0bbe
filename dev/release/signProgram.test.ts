import { expect, test } from 'vitest';
import { findSignatureProblem } from './signProgram';

/** A certificate for programs, owned by "Kez Müller GmbH". */
const CERTIFICATE =
  'MIIBfDCCASGgAwIBAgIUIehcaAdMrq0HZQYKZTrSKiihEvcwCgYIKoZIzj0EAwIwGzEZMBcGA1UEAwwQS2V6IE3DvG' +
  'xsZXIgR21iSDAgFw0yNzAxMDIwODMyNTJaGA8yMTI2MTIwOTA4MzI1MlowGzEZMBcGA1UEAwwQS2V6IE3DvGxsZXIg' +
  'R21iSDBZMBMGByqGSM49AgEGCCqGSM49AwEHA0IABCudcsa8/G2FH7qUQQSOJKSlgPhYFqTGbQ9XwEtsv8Y5jtYvgh' +
  'LoGV6JiYedJTkSBBHyIVCGrrXheEqCmMT0jnyjQTA/MAkGA1UdEwQCMAAwEwYDVR0lBAwwCgYIKwYBBQUHAwMwHQYD' +
  'VR0OBBYEFL7cvKmoMHaUdOylBB6yaNl8KQjbMAoGCCqGSM49BAMCA0kAMEYCIQDv+MnNrqOHvmJmo+7rn14RcHe7Vi' +
  'bWpafMzuZySs7nywIhAK3l+7gO0F7iechf+k08V+wPIZyguV2MiAEc58PoXH2k';
const TIMESTAMP = Buffer.from('060a2b060104018237030301', 'hex');

/** Returns a Windows program with only what leads to its signature. */
function programWith(signature: Buffer): Buffer {
  const header = Buffer.alloc(256);
  header.writeUInt16LE(0x20b, 24);
  header.writeUInt32LE(header.length, 24 + 144);
  header.writeUInt32LE(signature.length, 24 + 148);
  return Buffer.concat([header, signature]);
}

const signature = Buffer.from(CERTIFICATE, 'base64');
test.each([
  ['our name and a timestamp', [signature, TIMESTAMP], 'Kez Müller GmbH', undefined],
  ['only a part of our name', [signature, TIMESTAMP], 'Kez', 'is signed by "Kez Müller GmbH"'],
  ['the whole subject', [signature, TIMESTAMP], 'CN=Kez Müller GmbH', 'is signed by'],
  ['no timestamp', [signature], 'Kez Müller GmbH', 'has no timestamp'],
  ['no signature', [], 'Kez Müller GmbH', 'has no signature'],
])('a release notices a signature with %s', (_, parts, publisher, problem) => {
  const found = findSignatureProblem(programWith(Buffer.concat(parts)), publisher);
  expect(found ?? '').toContain(problem ?? '');
  expect(Boolean(found)).toBe(Boolean(problem));
});
