import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useT } from '../i18n/lang';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import styles from './WindowControls.module.css';

const GLYPHS = {
  minimize: 'M0 5.5h10',
  maximize: 'M.5.5h9v9h-9z',
  restore: 'M.5 2.5h7v7h-7zM2.5 2.5v-2h7v7h-2',
  close: 'M.5.5l9 9M9.5.5l-9 9',
};

/** The window buttons, for systems that don't draw their own. */
export function WindowControls() {
  const t = useT();
  const [maximized, setMaximized] = useState(false);

  useEffect(() => follow(kez.onWindowMaximizedChanged, kez.windowIsMaximized, setMaximized), []);

  const button = (glyph: keyof typeof GLYPHS, name: string, act: () => void) => (
    <button type="button" tabIndex={-1} data-tip={name} aria-label={name} onClick={act}>
      <svg width="10" height="10" viewBox="0 0 10 10" aria-hidden="true">
        <path d={GLYPHS[glyph]} />
      </svg>
    </button>
  );

  // Keep the buttons above open dialogs, so that the window can always be closed.
  return createPortal(
    <div className={styles.controls} data-above-dialogs>
      {button('minimize', t('Minimize'), () => kez.windowMinimize())}
      {maximized
        ? button('restore', t('Restore'), () => kez.windowMaximizeToggle())
        : button('maximize', t('Maximize'), () => kez.windowMaximizeToggle())}
      {button('close', t('Close'), () => kez.windowClose())}
    </div>,
    document.body,
  );
}
