import { type DesktopCapturerSource, desktopCapturer } from 'electron';
import { isOwnWindowTitle } from '#shared/backseat/ownWindows';
import type { BackseatSource } from '#shared/backseat/session';

const MAX_LABEL_CHARS = 70;
const NO_PICTURE = { width: 0, height: 0 };

/** In Electron, ids of the program's own windows end in 1. Some are known only by their titles. */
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
      thumbnail: thumbnails ? toDataUrl(thumbnail) : '',
      ...(thumbnails && toDataUrl(appIcon) && { appIcon: toDataUrl(appIcon) }),
    }));
}

/** Screens have no icon, and minimised windows may have no picture. */
const toDataUrl = (picture: DesktopCapturerSource['appIcon'] | null) =>
  !picture || picture.isEmpty() ? '' : picture.toDataURL();

/** Returns the title of a shared window, or of the frontmost window on a shared screen. */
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
    return shortenTitle(shown?.name ?? '');
  } catch {
    return null;
  }
}

function shortenTitle(title: string): string | null {
  const label = title.replace(/\s+/g, ' ').trim();
  if (label.length <= MAX_LABEL_CHARS) return label || null;
  return `${label.slice(0, MAX_LABEL_CHARS - 1)}…`;
}
