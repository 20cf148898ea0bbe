// Programs that only the user may control: they hold passwords, or can change anything.

export const DENY_BUNDLE_IDS: ReadonlySet<string> = new Set([
  'com.apple.systempreferences',
  'com.apple.Settings',
  'com.apple.keychainaccess',
  'com.apple.Passwords',
  'com.apple.Terminal',
  'com.googlecode.iterm2',
  'dev.warp.Warp-Stable',
  'com.mitchellh.ghostty',
  'net.kovidgoyal.kitty',
  'com.1password.1password',
  'com.agilebits.onepassword7',
  'com.bitwarden.desktop',
  'com.apple.loginwindow',
  'com.apple.SecurityAgent',
  'com.apple.LocalAuthentication.UIAgent',
  'com.apple.ScreenContinuity',
]);

export const DENY_OWNER_NAMES: ReadonlySet<string> = new Set([
  'SecurityAgent',
  'coreautha',
  'loginwindow',
  'System Settings',
  'System Preferences',
  'Keychain Access',
  'Passwords',
  'Terminal',
  'iTerm2',
  '1Password',
]);

/** What is known of a process. */
interface ProcessDetails {
  pid: number;
  name?: string;
  bundleId?: string;
}

/** Returns why a process is protected, or `undefined` if it isn't. */
export function denied(
  { pid, name = '', bundleId = '' }: ProcessDetails,
  ownPids: ReadonlySet<number>,
): string | undefined {
  if (ownPids.has(pid)) return "Kez's own window";
  if (DENY_BUNDLE_IDS.has(bundleId)) return `a protected app (${bundleId})`;
  if (DENY_OWNER_NAMES.has(name)) return `a protected app (${name})`;
  return undefined;
}
