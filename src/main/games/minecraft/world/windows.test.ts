import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { outputOf } from '../../../processes/outputOf';
import { announcedPort } from './announcements';
import { mergeCandidates } from './candidates';
import { parseLsof, parseNetstat } from './listeningPorts';
import { windowsFallback } from './windowsFallback';
import { nameProcesses, parseTasklist } from './windowsProcesses';
import { readScan } from './windowsSockets';

vi.mock('../../../processes/outputOf');

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('reads the listening ports in any system language', () => {
  const netstat = `
Aktive Verbindungen

  Proto  Lokale Adresse         Remoteadresse          Status           PID
  TCP    0.0.0.0:135            0.0.0.0:0              ABHÖREN         ?
  TCP    [::]:135               [::]:0                 ABHÖREN         1100
  TCP    192.168.1.4:50123      52.1.2.3:443           HERGESTELLT     4242
  UDP    0.0.0.0:4445           *:*                                    4242
  TCP    [::]:25565             [::]:0                 ABHÖREN         4242\r
`;
  expect(parseNetstat(netstat)).toEqual([
    { port: 135, pid: 1100, command: '' },
    { port: 25_565, pid: 4242, command: '' },
  ]);
  const lsof = `COMMAND   PID USER   FD   TYPE DEVICE SIZE/OFF NODE NAME
java    4242  sam   28u  IPv6 0x1716      0t0  TCP *:51234 (LISTEN)
java    4242  sam   29u  IPv4 0x1717      0t0  TCP 127.0.0.1:51234 (LISTEN)
nginx     12 root    4u  IPv6 0x1718      0t0  TCP [::1]:80 (LISTEN)
`;
  expect(parseLsof(lsof)).toEqual([
    { port: 51_234, pid: 4242, command: 'java' },
    { port: 80, pid: 12, command: 'nginx' },
  ]);
  const tasklist =
    '"javaw.exe","4242","Console","1","900 K"\r\nINFO: none\r\n"a,b.exe","7","","",""';
  expect([...parseTasklist(tasklist)]).toEqual([
    [4242, 'javaw.exe'],
    [7, 'a,b.exe'],
  ]);
});

test('finds the names of listening processes, and asks again only about new ones', async () => {
  const namesOf = async (...pids: number[]) =>
    (await nameProcesses(pids.map((pid) => ({ port: pid, pid, command: '' })))).map(
      ({ command }) => command,
    );
  vi.mocked(outputOf).mockRejectedValueOnce(new Error('busy'));
  expect(await namesOf(7)).toEqual(['']);
  expect(await namesOf(7)).toEqual(['']);
  expect(outputOf).toHaveBeenCalledTimes(1);
  vi.mocked(outputOf).mockResolvedValueOnce('"a.exe","7"\r\n"javaw.exe","8"');
  expect(await namesOf(7, 8, 9)).toEqual(['a.exe', 'javaw.exe', '']);
  expect(await namesOf(7, 8, 9)).toEqual(['a.exe', 'javaw.exe', '']);
  expect(outputOf).toHaveBeenCalledTimes(2);
});

test('finds listening sockets even if Windows has lost their state', () => {
  const rows = [
    '0.0.0.0|51234|0.0.0.0|0|0|4242',
    '127.0.0.1|51235|127.0.0.1|51236|5|4242',
    '::|51237|::|0|Listen|4242',
    'nonsense',
  ];
  expect(() => readScan(rows.join('\r\n'), [4242])).toThrow('GET_NETTCPCONNECTION_INCOMPLETE');
  const { ports, brokenStateSeen } = readScan([...rows, '#kez-done'].join('\r\n'), [4242]);
  expect(ports.map(({ port }) => port)).toEqual([51_234, 51_237]);
  expect(brokenStateSeen).toBe(true);
});

test.each([
  ['[MOTD]Sam - Hut[/MOTD][AD]51234[/AD]', 51_234],
  ['[MOTD]Hut[/MOTD][AD]192.168.1.5:51234[/AD]', 51_234],
  ['[MOTD]Hut[/MOTD][AD]70000[/AD]', null],
  ['[MOTD]Hut[/MOTD]', null],
])('%s announces the port %s', (text, port) => expect(announcedPort(text)).toBe(port));

test('merges what two sources report about a port', () => {
  const known = { port: 1, pid: 4242, command: '' };
  const merged = mergeCandidates([
    { source: 'multicast', ports: [{ ...known, pid: null }] },
    { source: 'stateless_enum', ports: [known] },
  ]);
  expect(merged).toEqual([{ ...known, sources: ['stateless_enum', 'multicast'] }]);
});

const port = { port: 5000, pid: 7, command: 'javaw.exe' };
const awaited = { primaryFailed: false, listed: 9, isAwaited: true };

test('scans sockets while the user waits, and stops once netstat finds a world', async () => {
  const scan = vi.fn(async () => ({ ports: [port], brokenStateSeen: false }));
  const hear = vi.fn(() => ({ ports: () => [], stop: vi.fn() }));
  const fallback = windowsFallback({ listJava: async () => [7], scan, hear });
  expect(fallback.candidates({ ...awaited, isAwaited: false })).toMatchObject({ lists: [] });
  expect(scan).not.toHaveBeenCalled();

  expect(fallback.candidates(awaited)).toMatchObject({ lists: [], pending: true });
  await vi.advanceTimersByTimeAsync(0);
  const found = { lists: [{ source: 'stateless_enum', ports: [port] }], pending: false };
  expect(fallback.candidates(awaited)).toMatchObject(found);
  expect(scan).toHaveBeenCalledTimes(1);

  fallback.noteFound('netstat');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(fallback.candidates(awaited).lists).toEqual([]);
  expect(scan).toHaveBeenCalledTimes(1);
  expect(hear).not.toHaveBeenCalled();
  // Without netstat, the scan is needed again.
  fallback.candidates({ ...awaited, primaryFailed: true });
  await vi.advanceTimersByTimeAsync(0);
  expect(scan).toHaveBeenCalledTimes(2);
  expect(hear).toHaveBeenCalledTimes(1);
  fallback.stop();
});

test('scans less often if there is nothing to find', async () => {
  const scan = vi.fn(async () => ({ ports: [], brokenStateSeen: false }));
  const fallback = windowsFallback({ listJava: async () => [7], scan });
  for (let seconds = 0; seconds < 120; seconds += 2) {
    fallback.candidates(awaited);
    await vi.advanceTimersByTimeAsync(2000);
  }
  expect(scan).toHaveBeenCalledTimes(6 + 2);
});
