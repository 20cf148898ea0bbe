import { showTips } from '../components/tips';
import { StartupPopup } from '../frame/StartupPopup';
import { usePreferences } from '../stores/preferences';
import { App } from './App';
import { keepFocus } from './keepFocus';
import { followProfile, openProfile } from './openProfile';
import { lastMode } from './theme';

usePreferences.setState({ theme_mode: lastMode() });
followProfile();
showTips();
keepFocus();
void openProfile();

/** What the main window shows. */
export const Root = () => (
  <>
    <App />
    <StartupPopup />
  </>
);
