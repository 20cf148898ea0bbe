import { StrictMode, useEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';
import './theme.css';
import { kez } from './kez';

function App() {
  const [version, setVersion] = useState('');
  const [maximized, setMaximized] = useState(false);
  useEffect(() => {
    kez.getVersion().then(setVersion);
    return kez.onWindowMaximizedChanged(setMaximized);
  }, []);
  return (
    <button type="button" onClick={() => kez.windowMaximizeToggle()}>
      Kez {version} {maximized ? 'maximized' : ''}
    </button>
  );
}

const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <StrictMode>
      <App />
    </StrictMode>,
  );
}
kez.rendererReady();
