import { shell } from 'electron';
import { expect, test, vi } from 'vitest';
import { openExternalUrl } from './links';

test('lets only secure web pages and mail addresses leave', async () => {
  const opened = vi.spyOn(shell, 'openExternal').mockResolvedValue();
  const safe = ['https://example.com/?q=1', 'mailto:kez@example.com'];
  for (const url of safe) await openExternalUrl(url);
  for (const url of ['http://example.com', 'file:///etc/passwd', 'ms-calc:', 'nonsense', '']) {
    await expect(openExternalUrl(url)).rejects.toThrow('assertSafeExternalUrl rejected');
  }
  expect(opened.mock.calls).toEqual(safe.map((url) => [url]));
});
