import { expect, test } from 'vitest';
import { assertPublicHttpUrl, lookupPublic } from './publicAddress';

test.each([
  ['nonsense', 'not a valid URL'],
  ['file:///etc/passwd', 'only http and https pages can be read'],
  ['https://me@example.com', 'URLs with credentials are not allowed'],
  ...['localhost:8080', 'localhost.', 'a.localhost', 'printer.local', 'db.internal.'].map(
    (host) => [`http://${host}`, 'local addresses cannot be read'],
  ),
  ...[
    '127.0.0.1',
    '10.1.2.3',
    '172.20.0.1',
    '100.100.0.1',
    '169.254.169.254',
    '192.168.0.1',
    '2130706433',
    '0x7f.1',
    '127.0.0.1.',
    '[::1]',
    '[::]',
    '[fd00::1]',
    '[fe80::1]',
    '[::ffff:127.0.0.1]',
  ].map((host) => [`http://${host}/`, 'private addresses cannot be read']),
])('%s is refused', (url, why) => {
  expect(() => assertPublicHttpUrl(url)).toThrow(why);
});

test('public addresses are accepted, but no name that resolves to this machine', async () => {
  for (const host of ['172.32.0.1', '100.128.0.1', '[2606:4700::1111]', 'example.com']) {
    expect(assertPublicHttpUrl(`https://${host}/a`).hostname).toBe(host);
  }
  const lookUp = (options: object) =>
    new Promise((resolve) =>
      lookupPublic('localhost', options, (error) => resolve(error?.message)),
    );
  expect(await lookUp({})).toBe('private addresses cannot be read');
  expect(await lookUp({ all: true })).toBe('private addresses cannot be read');
});
