const HOST = '--kezlink-host';
const PIPE = '--kezlink-ipc=';
const USER_DATA = '--kezlink-userdata=';
const TEST = '--kezlink-test';

interface HostLaunch {
  /** Where the main process listens for the host. */
  ipc: string;
  /** The host's own folder for user data. */
  userData: string;
  /** Whether the host answers the questions of a test. */
  test?: boolean;
}

export const isKezlinkHostLaunch = (argv: readonly string[]): boolean => argv.includes(HOST);

export const kezlinkHostArgv = ({ ipc, userData, test }: HostLaunch): string[] => [
  HOST,
  PIPE + ipc,
  USER_DATA + userData,
  ...(test ? [TEST] : []),
];

export function parseKezlinkHostArgs(argv: readonly string[]): HostLaunch | null {
  const after = (flag: string) => argv.find((it) => it.startsWith(flag))?.slice(flag.length);
  const [ipc, userData] = [after(PIPE), after(USER_DATA)];
  return isKezlinkHostLaunch(argv) && ipc && userData
    ? { ipc, userData, test: argv.includes(TEST) }
    : null;
}
