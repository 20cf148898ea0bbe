import { useLayoutEffect, useRef, useState } from 'react';
import type { Character } from '#shared/character';
import { countsAsHomeSlot } from '#shared/homeSlots';
import { type Message, msg } from '#shared/i18n/message';
import { ownVoiceOf } from '#shared/voice/choice';
import { Chip } from '../components/Chip';
import { Group } from '../components/Group';
import { IdTag } from '../components/IdTag';
import { TabPanel, TabStrip, Tabs } from '../components/Tabs';
import { useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { useHasRooms, useResident } from '../stores/kezlinkStore';
import { useLibraryStateStore } from '../stores/libraryStore';
import type { ProfileTab, View } from '../stores/places';
import { profileAccess, profileKind, profileTabs, type TabLayout } from './access';
import { BackButton } from './BackButton';
import styles from './CharacterPage.module.css';
import { CompanionNotFound } from './CompanionNotFound';
import { CompanionSide } from './CompanionSide';
import { EditorFoot } from './editing/EditorBlock';
import { Overview } from './Overview';
import { type Profile, ProfileContext } from './profile';
import { ROWS } from './rows';
import { SyncMark } from './SyncMark';
import { useOverviewInfo } from './useOverviewInfo';
import { type Entrance, useProfileEvents } from './useProfileEvents';
import { useStoredCompanion } from './useStoredCompanion';

const TAB_LABEL: Record<ProfileTab, Message> = {
  overview: msg('Overview'),
  settings: msg('Your settings'),
  look: msg('Look'),
  voice: msg('Voice'),
  personality: msg('Personality'),
  games: msg('Games'),
  razodadad: msg('RazodAdad'),
  more: msg('More'),
};

interface CharacterPageProps {
  characterId: string;
  /** The screen that opened the page, and to which it returns. */
  from?: Entrance;
  /** The tab to open, if not the first one. */
  tab?: ProfileTab | null;
}

/** The page of one companion. */
export default function CharacterPage({
  characterId,
  from = 'library',
  tab = null,
}: CharacterPageProps) {
  const { companion, ...search } = useStoredCompanion(characterId);
  const back = (
    {
      chat: { kind: 'chat', characterId },
      library: { kind: 'home' },
      world: { kind: 'world' },
    } satisfies Record<Entrance, View>
  )[from];
  if (!companion) return <CompanionNotFound {...search} back={back} />;
  return (
    <CompanionPage key={characterId} companion={companion} from={from} back={back} first={tab} />
  );
}

interface CompanionPageProps {
  companion: Character;
  from: Entrance;
  back: View;
  first: ProfileTab | null;
}

function CompanionPage({ companion, from, back, first }: CompanionPageProps) {
  const t = useT();
  const { id, name, public_id } = companion;
  const currentUserId = useDataStore((state) => state.scope);
  const library = useLibraryStateStore();
  const hasRooms = useHasRooms();
  const resident = useResident();
  const kind = profileKind(companion, currentUserId);
  const inLibrary = countsAsHomeSlot(companion, { currentUserId, ...library });
  const access = profileAccess({
    kind,
    inLibrary,
    ownVoice: ownVoiceOf(companion.metadata) !== null,
    room: hasRooms ? { movedInHere: resident === id } : undefined,
  });
  const tabs = profileTabs(kind, (row) => row in ROWS && access[row] !== 'hidden');

  const [wanted, setWanted] = useState<ProfileTab | null>(first);
  const tab = (tabs.find((offered) => offered.tab === wanted) ?? tabs[0])?.tab ?? 'overview';
  // Render a tab only once it is opened, because it may send requests. Then keep it.
  const [opened, setOpened] = useState<readonly ProfileTab[]>([]);
  if (!opened.includes(tab)) setOpened([...opened, tab]);
  const panel = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll each tab to its top
  useLayoutEffect(() => {
    panel.current?.scrollTo(0, 0);
  }, [tab]);

  const events = useProfileEvents({ id, kind, tab, from, inLibrary });
  const info = useOverviewInfo(companion);
  const profile: Profile = { companion, kind, access, info, showTab: setWanted, ...events };
  return (
    <ProfileContext value={profile}>
      <div className={styles.page} data-from={from}>
        <Tabs className={styles.words} value={tab} onChange={setWanted}>
          <header className={styles.header}>
            <BackButton to={back} />
            <div className={styles.who}>
              <h1>{name}</h1>
              {public_id && <IdTag id={public_id} />}
              {kind === 'builtin' && <Chip>{t('Built-in')}</Chip>}
              <SyncMark characterId={id} />
            </div>
            {tabs.length > 1 && (
              <TabStrip
                aria-label={t('Companion profile')}
                tabs={tabs.map((offered) => ({
                  value: offered.tab,
                  label: t(TAB_LABEL[offered.tab]),
                }))}
              />
            )}
          </header>
          <div ref={panel} className={styles.panel}>
            {tabs.map((offered) => (
              <TabPanel key={offered.tab} value={offered.tab} keep className={styles.tab}>
                {opened.includes(offered.tab) && <TabBody {...offered} />}
              </TabPanel>
            ))}
          </div>
        </Tabs>
        <CompanionSide inLibrary={inLibrary} />
      </div>
    </ProfileContext>
  );
}

function TabBody({ tab, groups }: TabLayout) {
  const t = useT();
  const [foot, setFoot] = useState<HTMLElement | null>(null);
  return (
    <EditorFoot value={foot}>
      <div className={styles.rows}>
        {tab === 'overview' && <Overview />}
        {groups.map(({ section, rows }) => {
          const rowElements = rows.map((row) => {
            const RowOf = ROWS[row];
            return RowOf && <RowOf key={row} />;
          });
          if (!section) return rowElements;
          const danger = section === 'danger';
          const title = danger ? t('Danger zone') : t('Sharing');
          return (
            <Group key={section} above title={title} danger={danger}>
              {rowElements}
            </Group>
          );
        })}
      </div>
      <div ref={setFoot} className={styles.foot} />
    </EditorFoot>
  );
}
