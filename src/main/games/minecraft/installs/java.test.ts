import { join } from 'node:path';
import { expect, test } from 'vitest';
import { writeProgram } from '../../../processes/testProgram';
import { freshUserData } from '../../../profile/freshUserData';
import { userDataRoot } from '../../../profile/scope';
import { findJava } from './java';

freshUserData();
const isArm = process.arch === 'arm64';

test.each([
  ['linux', 'linux', 'bin/java'],
  ['win32', isArm ? 'windows-arm64' : 'windows-x64', 'bin/javaw.exe'],
  ['darwin', isArm ? 'mac-os-arm64' : 'mac-os', 'jre.bundle/Contents/Home/bin/java'],
] as const)('finds the launcher’s own Java on %s', async (platform, system, program) => {
  const name = 'java-runtime-delta';
  const java = join(userDataRoot(), 'runtime', name, system, name, program);
  writeProgram(java, '');
  const machine = { platform, home: userDataRoot(), env: {} };
  expect(await findJava(userDataRoot(), machine)).toBe(java);
});
