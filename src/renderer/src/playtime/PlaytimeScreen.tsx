import { useEffect, useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { useChatgptStore } from '../chatgpt/chatgptStore';
import { Page } from '../components/Page';
import { StatusLine } from '../components/StatusLine';
import { TabPanel, TabStrip, Tabs } from '../components/Tabs';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useUser } from '../stores/authStore';
import type { PlaytimeTab } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { ChatgptTab } from './ChatgptTab';
import { KezTab } from './KezTab';
import { MyKeysTab } from './MyKeysTab';
import { chatgptPlanIntentStep, PLAYTIME_TABS, usePlaytimeSetup } from './modelAccess';
import styles from './PlaytimeScreen.module.css';
import { SwitchDialog } from './SwitchDialog';
import { signInForKez } from './signInForKez';
import { useFreshUsage } from './usageStore';

const TAB_LABELS: Readonly<Record<PlaytimeTab, Message>> = {
  kez: msg('Kez'),
  chatgpt: msg('ChatGPT'),
  mykeys: msg('My keys'),
};

const TABS = { kez: KezTab, chatgpt: ChatgptTab, mykeys: MyKeysTab };

interface PlaytimeScreenProps {
  /** The tab to open. By default, that of the source in use. */
  tab?: PlaytimeTab;
  /** Offers to use the user's ChatGPT plan for companions. */
  useChatgptPlan?: boolean;
}

const show = (tab: PlaytimeTab) => useUiStore.getState().navigate({ kind: 'credits', tab });

/** The screen for the source of the companions' answers, and its costs. */
export default function PlaytimeScreen({ tab, useChatgptPlan }: PlaytimeScreenProps) {
  const t = useT();
  const setup = usePlaytimeSetup();
  const user = useUser();
  const shown = tab ?? setup;
  const [pendingTab, setPendingTab] = useState<PlaytimeTab | null>(null);
  const [failed, setFailed] = useState(false);
  useFreshUsage();

  useEffect(() => {
    kez.track('playtime_tab_viewed', { tab: shown, is_active_setup: shown === setup });
  }, [shown, setup]);

  const status = useChatgptStore((state) => state.status);
  useEffect(() => {
    const step = useChatgptPlan ? chatgptPlanIntentStep(status, setup) : 'wait';
    if (step === 'wait') return;
    show('chatgpt');
    if (step === 'confirm') setPendingTab('chatgpt');
  }, [useChatgptPlan, status, setup]);

  const choose = (tab: PlaytimeTab) => {
    if (tab === 'kez' && !user) signInForKez();
    else setPendingTab(tab);
  };
  return (
    <Page title={t('Playtime')}>
      <Tabs value={shown} onChange={show}>
        <TabStrip
          aria-label={t('Playtime')}
          tabs={PLAYTIME_TABS.map((value) => ({
            value,
            label: t(TAB_LABELS[value]),
            current: value === setup,
          }))}
        />
        {failed && (
          <StatusLine state="failed" className={styles.failure}>
            {t("Couldn't switch. Try again.")}
          </StatusLine>
        )}
        {PLAYTIME_TABS.map((value) => {
          const Tab = TABS[value];
          return (
            <TabPanel key={value} value={value}>
              <Tab active={value === setup} onSwitch={() => choose(value)} />
            </TabPanel>
          );
        })}
      </Tabs>
      {pendingTab && (
        <SwitchDialog
          to={pendingTab}
          onDone={(result) => {
            setPendingTab(null);
            if (result === 'cancelled') return;
            setFailed(result === 'failed');
            if (result === 'ok') show(pendingTab);
          }}
        />
      )}
    </Page>
  );
}
