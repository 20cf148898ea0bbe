import { type DesktopCapturerSource, desktopCapturer } from 'electron';
import { isOwnWindowTitle } from '#shared/backseat/ownWindows';
import type { BackseatSource } from '#shared/backseat/session';

const MAX_LABEL_CHARS = 70;
const NO_PICTURE = { width: 0, height: 0 };

/** The shell marks our windows. One that floats, as the overlay does, has a title of its own. */
const isOurs = ({ id, name }: DesktopCapturerSource) =>
  /^window:.*:1$/.test(id) || isOwnWindowTitle(name);

const kindOf = (sourceId: string) => (sourceId.startsWith('screen:') ? 'screen' : 'window');

/** The windows and screens that the user can share, in the system's order. */
export async function listSources({ thumbnails = true } = {}): Promise<BackseatSource[]> {
  const sources = await desktopCapturer.getSources({
    types: ['window', 'screen'],
    thumbnailSize: thumbnails ? { width: 320, height: 180 } : NO_PICTURE,
    fetchWindowIcons: thumbnails,
  });
  return sources
    .filter((source) => !isOurs(source))
    .map(({ id, name, thumbnail, appIcon }) => ({
      id,
      name,
      kind: kindOf(id),
      thumbnail: thumbnails ? addressOf(thumbnail) : '',
      ...(thumbnails && addressOf(appIcon) && { appIcon: addressOf(appIcon) }),
    }));
}

/** A screen has no icon, and a window that is minimised may have no picture. */
const addressOf = (picture: DesktopCapturerSource['appIcon'] | null) =>
  !picture || picture.isEmpty() ? '' : picture.toDataURL();

/** What a shared source shows now: the title of its window, or of the foremost one on a screen. */
export async function readShareLabel(sourceId: string): Promise<string | null> {
  try {
    const windows = await desktopCapturer.getSources({
      types: ['window'],
      thumbnailSize: NO_PICTURE,
    });
    const shown =
      kindOf(sourceId) === 'window'
        ? windows.find(({ id }) => id === sourceId)
        : windows.find((window) => window.name.trim() !== '' && !isOurs(window));
    return tidy(shown?.name ?? '');
  } catch {
    return null;
  }
}

function tidy(title: string): string | null {
  const label = title.replace(/\s+/g, ' ').trim();
  if (label.length <= MAX_LABEL_CHARS) return label || null;
  return `${label.slice(0, MAX_LABEL_CHARS - 1)}…`;
}
