import { lazy, Suspense, useState } from 'react';
import { THEME_NAMES } from '#shared/themes';
import { Page } from '../../src/renderer/src/components/Page';
import { Seg } from '../../src/renderer/src/components/Seg';
import { TabPanel, TabStrip, Tabs } from '../../src/renderer/src/components/Tabs';
import { applyTheme, type ThemeMode } from '../../src/renderer/src/components/theme';
import styles from './KitPage.module.css';

// Loaded when they are shown: each needs many files.
const PARTS = {
  settings: lazy(async () => ({ default: (await import('./Settings')).Settings })),
  choices: lazy(async () => ({ default: (await import('./Choices')).Choices })),
  questions: lazy(async () => ({ default: (await import('./Questions')).Questions })),
  words: lazy(async () => ({ default: (await import('./Words')).Words })),
  around: lazy(async () => ({ default: (await import('./Around')).Around })),
  avatars: lazy(async () => ({ default: (await import('./Avatars')).Avatars })),
};

/** Shows every control in every state. The address can name a theme and a part. */
const query = new URLSearchParams(location.search);
const show = (theme: string) => applyTheme(theme as ThemeMode);
show(query.get('theme') ?? 'midnight');

export function KitPage() {
  const [theme, setTheme] = useState(query.get('theme') ?? 'midnight');
  const [part, setPart] = useState(query.get('part') ?? 'settings');
  return (
    <main className={styles.page}>
      <Page
        title="Kit"
        beside={
          <Seg
            aria-label="Theme"
            value={theme}
            options={THEME_NAMES.map((value) => ({ value, label: value }))}
            onChange={(next) => {
              show(next);
              setTheme(next);
            }}
          />
        }
      >
        <Tabs value={part} onChange={setPart}>
          <TabStrip
            aria-label="Part"
            tabs={Object.keys(PARTS).map((value) => ({ value, label: value }))}
          />
          {Object.entries(PARTS).map(([value, Part]) => (
            <TabPanel key={value} value={value}>
              <Suspense>
                <Part />
              </Suspense>
            </TabPanel>
          ))}
        </Tabs>
      </Page>
    </main>
  );
}
