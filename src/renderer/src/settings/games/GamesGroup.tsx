import { useState } from 'react';
import { msg } from '#shared/i18n/message';
import { Group } from '../../components/Group';
import { TabPanel, TabStrip, Tabs } from '../../components/Tabs';
import { useT } from '../../i18n/lang';
import { SearchSettingsSection } from './SearchSettingsSection';
import { GAME_SETTINGS_SECTIONS } from './sections';

const SEARCH = { game: 'search', title: msg('Web search'), Section: SearchSettingsSection };

/** The settings of games, with one tab for each and one for web search. */
export function GamesGroup() {
  const t = useT();
  const sections = [...GAME_SETTINGS_SECTIONS, SEARCH];
  const [shown, setShown] = useState(sections[0]?.game ?? SEARCH.game);
  if (sections.length === 1) {
    return (
      <Group title={t(SEARCH.title)}>
        <SearchSettingsSection />
      </Group>
    );
  }
  const title = t('Games & search');
  const tabs = sections.map(({ game, title }) => ({ value: game, label: t(title) }));
  return (
    <Tabs
      vertical
      value={shown}
      onChange={setShown}
      render={
        <Group title={title} aside={<TabStrip aria-label={title} tabs={tabs} />}>
          {sections.map(({ game, Section }) => (
            <TabPanel key={game} value={game}>
              <Section />
            </TabPanel>
          ))}
        </Group>
      }
    />
  );
}
