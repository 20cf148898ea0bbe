import {
  type DesktopCapturerSource,
  desktopCapturer,
  session,
  type WebContents,
  type WebFrameMain,
} from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { letCapture } from './picture';
import { listSources, readShareLabel } from './sources';

const picture = (address: string) => ({ isEmpty: () => !address, toDataURL: () => address });

let open: Record<string, string> = {};
beforeEach(() => {
  vi.spyOn(desktopCapturer, 'getSources').mockImplementation(async ({ types }) =>
    Object.entries(open)
      .filter(([id]) => types.some((type) => id.startsWith(type)))
      .map(([id, name]) => {
        const appIcon = id.startsWith('screen:') ? null : picture(`icon of ${name}`);
        return { id, name, thumbnail: picture(name), appIcon } as DesktopCapturerSource;
      }),
  );
});

test('everything except the program’s own windows can be shared', async () => {
  open = {
    'window:1:0': 'Kez - Mira',
    'window:9:1': 'Kez avatar overlay',
    'window:2:0': 'Kezia’s homework',
    'window:3:0': '',
    'screen:1:0': 'Entire screen',
  };
  expect(await listSources()).toEqual([
    {
      id: 'window:2:0',
      name: 'Kezia’s homework',
      kind: 'window',
      thumbnail: 'Kezia’s homework',
      appIcon: 'icon of Kezia’s homework',
    },
    { id: 'window:3:0', name: '', kind: 'window', thumbnail: '', appIcon: 'icon of ' },
    { id: 'screen:1:0', name: 'Entire screen', kind: 'screen', thumbnail: 'Entire screen' },
  ]);
  const [first] = await listSources({ thumbnails: false });
  expect(first).toEqual({
    id: 'window:2:0',
    name: 'Kezia’s homework',
    kind: 'window',
    thumbnail: '',
  });
});

test.each([
  ['window:2:0', { 'window:1:0': 'A', 'window:2:0': '  A film \n at  night ' }, 'A film at night'],
  ['window:2:0', { 'window:1:0': 'A' }, null],
  ['window:1:0', { 'window:1:0': 'x'.repeat(70) }, 'x'.repeat(70)],
  ['window:1:0', { 'window:1:0': 'x'.repeat(75) }, `${'x'.repeat(69)}…`],
  ['screen:1:0', { 'window:1:0': 'Kez', 'window:2:0': ' ', 'window:3:0': 'A game' }, 'A game'],
  ['screen:1:0', { 'screen:1:0': 'Entire screen', 'window:1:0': 'Kez' }, null],
])('the source %s among %j is labelled %j', async (sourceId, windows, label) => {
  open = windows as typeof open;
  expect(await readShareLabel(sourceId)).toBe(label);
});

test('a page can capture only the shared source, once for each permission', async () => {
  const onRequest = vi.spyOn(session.defaultSession, 'setDisplayMediaRequestHandler');
  const mainFrame = {} as WebFrameMain;
  const click = vi.fn();
  const page = { mainFrame, executeJavaScript: click } as unknown as WebContents;
  const see = (frame = mainFrame) => {
    const answer = vi.fn();
    const [handler] = onRequest.mock.lastCall ?? [];
    const request = { videoRequested: true, audioRequested: true, userGesture: true };
    handler?.({ frame, securityOrigin: '', ...request }, answer);
    return answer.mock.lastCall?.[0];
  };
  const game = { sourceId: 'window:2:0', state: { sourceName: 'A game' } };

  await letCapture(page, 'window:2:0', [game]);
  expect(click).toHaveBeenCalledWith('', true);
  expect(see({} as WebFrameMain)).toBeNull();
  expect(see()).toMatchObject({ video: { id: 'window:2:0', name: 'A game' } });
  expect(see()).toBeNull();

  // The window was closed and reopened.
  open = { 'window:7:0': 'A game', 'window:8:0': 'The bank', 'screen:1:0': 'A game' };
  await letCapture(page, 'window:7:0', [game]);
  expect(see()).toMatchObject({ video: { id: 'window:7:0', name: 'A game' } });
  expect(game.sourceId).toBe('window:7:0');
  for (const id of ['window:8:0', 'screen:1:0', 'window:9:0']) {
    await expect(letCapture(page, id, [game])).rejects.toThrow('BACKSEAT_NOT_SHARED');
  }
  await expect(letCapture(page, 'window:7:0', [])).rejects.toThrow('BACKSEAT_NOT_SHARED');
});
