import { type ReactNode, useEffect, useState } from 'react';
import { clamp } from '#shared/numbers';
import { portraitSrc } from '../components/portraitSrc';
import { kez } from '../link/kez';
import { usePreferences } from '../stores/preferences';
import styles from './MacosWindow.module.css';
import { WindowControls } from './WindowControls';

/** The main window's frame on every system: the title strip and the background. */
export function MacosWindow({
  railHidden = false,
  children,
}: {
  railHidden?: boolean;
  children: ReactNode;
}) {
  const [version, setVersion] = useState('');
  useEffect(() => {
    // Ignore the error: the strip then shows only the program's name.
    kez.getVersion().then(setVersion, () => {});
  }, []);

  return (
    <div className={styles.window}>
      <Background />
      <header className={styles.strip} data-platform={kez.platform} data-alone={railHidden}>
        Kez {version && <span className={styles.version}>v{version}</span>}
      </header>
      {kez.platform === 'win32' && <WindowControls />}
      <div className={styles.body}>{children}</div>
      <div className={styles.grain} />
    </div>
  );
}

/** The user's background picture, darkened as set. */
function Background() {
  const image = usePreferences((state) => state.background_image);
  const brightness = usePreferences((state) => state.background_brightness);
  if (!image) return null;
  const veil = `rgb(0 0 0 / ${clamp(1 - brightness, 0, 1).toFixed(3)})`;
  const picture = `url("${portraitSrc(image)}")`;
  return (
    <div
      className={styles.background}
      style={{ backgroundImage: `linear-gradient(${veil}, ${veil}), ${picture}` }}
    />
  );
}
