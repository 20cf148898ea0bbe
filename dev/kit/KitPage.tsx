import { useState } from 'react';
import { THEME_NAMES } from '#shared/themes';
import { Page } from '../../src/renderer/src/components/Page';
import { Seg } from '../../src/renderer/src/components/Seg';
import { TabPanel, TabStrip, Tabs } from '../../src/renderer/src/components/Tabs';
import { applyTheme, type ThemeMode } from '../../src/renderer/src/components/theme';
import { Around } from './Around';
import { Avatars } from './Avatars';
import { Choices } from './Choices';
import styles from './KitPage.module.css';
import { Questions } from './Questions';
import { Settings } from './Settings';
import { Words } from './Words';

const PARTS = {
  settings: <Settings />,
  choices: <Choices />,
  questions: <Questions />,
  words: <Words />,
  around: <Around />,
  avatars: <Avatars />,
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
          {Object.entries(PARTS).map(([value, shown]) => (
            <TabPanel key={value} value={value}>
              {shown}
            </TabPanel>
          ))}
        </Tabs>
      </Page>
    </main>
  );
}
