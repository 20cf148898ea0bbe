import { type ComponentType, StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import type { PageName } from '#shared/pages';
import '../components/theme.css';

/** The root component of each window. A page only loads its own. */
const roots: Record<PageName, () => Promise<{ Root: ComponentType }>> = {
  main: () => import('./MainRoot'),
  captions: () => import('../call/overlay/CaptionsRoot'),
  overlay: () => import('../call/overlay/OverlayRoot'),
  facepack: () => import('../avatar/face/PreviewRoot'),
  kezlink: () => import('../room/preview/PreviewRoot'),
  'kezlink-host': () => import('../room/host/RoomHostRoot'),
};

const [name = 'main'] = new URLSearchParams(location.search).keys();
const { Root } = await roots[name as PageName]();
const place = document.getElementById('root');
if (place) {
  createRoot(place).render(
    <StrictMode>
      <Root />
    </StrictMode>,
  );
}
