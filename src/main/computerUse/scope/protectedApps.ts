// Programs that nobody but the user may touch: they hold passwords, or can do anything at all.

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

/** A process, as far as it is known. */
interface Suspect {
  pid: number;
  name?: string;
  bundleId?: string;
}

/** Why a process is out of bounds. */
export function denied(
  { pid, name = '', bundleId = '' }: Suspect,
  ownPids: ReadonlySet<number>,
): string | undefined {
  if (ownPids.has(pid)) return "Kez's own window";
  if (DENY_BUNDLE_IDS.has(bundleId)) return `a protected app (${bundleId})`;
  if (DENY_OWNER_NAMES.has(name)) return `a protected app (${name})`;
  return undefined;
}
