import { showPage } from '../../windows/openPage';
import { facesEnabled } from './developerPacks';

/** Shows face packs in a window of their own, in development runs that have any. */
export function openFacepackPreview(): boolean {
  if (!facesEnabled()) return false;
  showPage({
    name: 'facepack',
    window: {
      width: 1100,
      height: 860,
      title: 'Facepack preview (dev)',
      backgroundColor: '#14161c',
    },
  });
  return true;
}
