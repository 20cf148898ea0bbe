import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import './theme.css';
import { StartupPopup } from '../frame/StartupPopup';
import { usePreferences } from '../stores/preferences';
import { App } from './App';
import { followProfile, openProfile } from './openProfile';
import { wirePushes } from './pushes';
import { lastMode } from './theme';

usePreferences.setState({ theme_mode: lastMode() });
wirePushes();
followProfile();
void openProfile();

const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <StrictMode>
      <App />
      <StartupPopup />
    </StrictMode>,
  );
}
