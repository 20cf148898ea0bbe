import { showPage } from '../windows/openPage';
import { devPacksDir } from './rooms/packs';

/** Shows room packs in a window of their own, in a development run that has some. */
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
