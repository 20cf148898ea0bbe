import { shell } from 'electron';
import { expect, test, vi } from 'vitest';
import { logger } from '../service/log';
import { openExternally, openExternalUrl } from './links';

test('opens only secure web pages and mail addresses', async () => {
  const opened = vi.spyOn(shell, 'openExternal').mockResolvedValue();
  const safe = ['https://example.com/?q=1', 'mailto:kez@example.com'];
  for (const url of safe) await openExternalUrl(url);
  for (const url of ['http://example.com', 'file:///etc/passwd', 'ms-calc:', 'nonsense', '']) {
    await expect(openExternalUrl(url)).rejects.toThrow('assertSafeExternalUrl rejected');
  }
  expect(opened.mock.calls).toEqual(safe.map((url) => [url]));
});

test('the log contains a link’s target, but not its tokens', () => {
  const info = vi.spyOn(logger, 'info').mockReturnValue();
  vi.spyOn(shell, 'openExternal').mockResolvedValue();
  for (const site of ['https://example.com', 'http://example.com']) {
    openExternally(`${site}/in?token=secret#secret`);
    expect(info).toHaveBeenLastCalledWith(expect.stringMatching(`${site}/in$`));
  }
});
