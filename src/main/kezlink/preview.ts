import { showPage } from '../windows/openPage';
import { devPacksDir } from './rooms/packs';

/** Opens a window with the room packs of a development run. Returns `false` if it has none. */
export function openKezlinkPreview(): boolean {
  if (!devPacksDir()) return false;
  showPage({
    name: 'kezlink',
    window: {
      width: 1280,
      height: 760,
      title: 'KezLink room preview (dev)',
      backgroundColor: '#14161c',
    },
  });
  return true;
}
