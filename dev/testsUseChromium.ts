/**
 * Whether tests use Chromium. Kez itself only needs it on Linux, so few Macs have it. On Windows, the
 * driver of whole-program tests lacks signals.
 */
export const testsUseChromium =
  process.platform === 'linux' ||
  (process.platform === 'darwin' && Boolean(process.env.BROWSER_SHELL_CHROMIUM));
