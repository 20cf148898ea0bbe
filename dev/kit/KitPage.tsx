import { useState } from 'react';
import { applyTheme, type ThemeMode } from '../../src/renderer/src/app/theme';
import { Seg } from '../../src/renderer/src/components/Seg';
import styles from './KitPage.module.css';
import { Settings } from './Settings';

const THEMES = ['midnight', 'ice', 'acorn', 'mint'] as const;
const first = new URLSearchParams(location.search).get('theme') ?? 'midnight';
applyTheme(first as ThemeMode);

/** Every control of the kit, in every state. */
export function KitPage() {
  const [theme, setTheme] = useState(first);
  return (
    <main className={styles.page}>
      <header className={styles.head}>
        <h1>Kit</h1>
        <Seg
          aria-label="Theme"
          value={theme}
          options={THEMES.map((value) => ({ value, label: value }))}
          onChange={(next) => {
            applyTheme(next as ThemeMode);
            setTheme(next);
          }}
        />
      </header>
      <div className={styles.shown}>
        <Settings />
      </div>
    </main>
  );
}
