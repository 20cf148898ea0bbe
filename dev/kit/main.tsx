import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import './avatars/samples';
import '../../src/renderer/src/components/theme.css';
import { showTips } from '../../src/renderer/src/components/tips';
import { KitPage } from './KitPage';

showTips();
const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <StrictMode>
      <KitPage />
    </StrictMode>,
  );
}
