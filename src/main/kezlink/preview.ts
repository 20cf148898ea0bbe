import { windowNamed } from '../windows/named';
import { openPage } from '../windows/openPage';
import { devPacksDir } from './rooms/packs';

/** Shows room packs in a window of their own, in a development run that has some. */
export function openKezlinkPreview(): boolean {
  if (!devPacksDir()) return false;
  const open = windowNamed('kezlink');
  if (open) {
    open.focus();
    return true;
  }
  openPage({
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
