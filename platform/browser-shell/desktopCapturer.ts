import type { DesktopCapturer, DesktopCapturerSource, Size } from 'electron';
import { browserPid, isHeadless } from './browser';
import { iconOf, pictureOf } from './display/pictures';
import { listWindows } from './display/windows';
import { named } from './lacking';
import { nativeImage } from './nativeImage';
import { screen } from './screen';
import { requireWhole } from './whole';

const THUMBNAIL = { width: 150, height: 150 };

export const desktopCapturer = named('desktopCapturer', {
  getSources: async ({ types, thumbnailSize = THUMBNAIL, fetchWindowIcons = false }) => {
    requireWhole(thumbnailSize);
    return [
      ...(types.includes('window') && !isHeadless
        ? await windows(thumbnailSize, fetchWindowIcons)
        : []),
      ...(types.includes('screen') ? await screens(thumbnailSize) : []),
    ];
  },
} satisfies Partial<DesktopCapturer>);

async function windows(size: Size, withIcons: boolean): Promise<DesktopCapturerSource[]> {
  const [found, ours] = await Promise.all([listWindows(), browserPid()]);
  return Promise.all(
    found.map(async ({ id, title, pid }) => ({
      id: `window:${id}:${pid === ours ? 1 : 0}`,
      name: title,
      display_id: '',
      thumbnail: await pictureOf(id, size),
      appIcon: withIcons ? await iconOf(id) : nativeImage.createEmpty(),
    })),
  );
}

/**
 * Returns all displays, each with the same picture: a browser captures either all of them or a
 * window.
 */
async function screens(size: Size): Promise<DesktopCapturerSource[]> {
  const thumbnail = isHeadless ? nativeImage.createEmpty() : await pictureOf('display', size);
  return screen.getAllDisplays().map(({ id }) => ({
    id: `screen:${id}:0`,
    name: id === 1 ? 'Entire screen' : `Screen ${id}`,
    display_id: String(id),
    thumbnail,
    appIcon: nativeImage.createEmpty(),
  }));
}
