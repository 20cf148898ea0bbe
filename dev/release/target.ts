/** The systems for which releases are made. */
const TARGETS = {
  'win32-x64': { platform: 'win32', arch: 'x64' },
  'darwin-x64': { platform: 'darwin', arch: 'x64' },
  'darwin-arm64': { platform: 'darwin', arch: 'arm64' },
} as const;
export type Target = (typeof TARGETS)[keyof typeof TARGETS];

export function targetsOf(names: readonly string[]): Target[] {
  const targets = names.map((name) => TARGETS[name as keyof typeof TARGETS]);
  if (targets.length > 0 && targets.every(Boolean)) return targets;
  throw new Error(`Name the systems to make it for, of ${Object.keys(TARGETS).join(', ')}.`);
}
