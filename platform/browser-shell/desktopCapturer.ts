import type { DesktopCapturer } from 'electron';
import { named } from './lacking';
import { nativeImage } from './nativeImage';
import { screen } from './screen';

/** The displays only: their pictures come with the capture itself. */
export const desktopCapturer = named('desktopCapturer', {
  getSources: async ({ types }) =>
    types.includes('screen')
      ? screen.getAllDisplays().map(({ id }) => ({
          id: `screen:${id}:0`,
          name: id === 1 ? 'Entire screen' : `Screen ${id}`,
          display_id: String(id),
          thumbnail: nativeImage.createEmpty(),
          appIcon: nativeImage.createEmpty(),
        }))
      : [],
} satisfies Partial<DesktopCapturer>);
