import { type ReactNode, useState } from 'react';
import { Button } from '../../components/Button';
import { TabPanel, TabStrip, Tabs } from '../../components/Tabs';
import { useT } from '../../i18n/lang';
import { commaList } from '../../i18n/sentences';
import { usePreferences } from '../../stores/preferences';
import { ownVoiceCategoryLabel, ownVoiceDetail, poolVoiceDetail } from './copy';
import {
  defaultVoiceTab,
  groupVoices,
  OWN_TAB_KEY,
  ownVoicePickFor,
  reduceSelection,
  type VoiceSelection,
} from './lists';
import { ownVoicesView, poolUsesOwnKey } from './offers';
import { SampleButton, VoiceDetail } from './SampleButton';
import type { Samples } from './useSamples';
import type { VoiceLists } from './useVoiceLists';
import styles from './VoicePicker.module.css';

interface VoiceTabsProps extends VoiceSelection {
  lists: VoiceLists;
  samples: Samples;
  /** Draws what is above the voices, including the tabs. */
  head: (tabs: ReactNode) => ReactNode;
}

/** Lists the voices to choose from: the user's own, and those of Kez in groups. */
export function VoiceTabs({ value, onChange, lists, samples, head }: VoiceTabsProps) {
  const t = useT();
  const backend = usePreferences((state) => state.ai_backend_kind);
  const [tab, setTab] = useState<string | null>(null);
  const { pool, own, isRefreshing, refresh } = lists;
  const ownVoices = own?.voices ?? [];
  const hasOwnTab = ownVoicesView(own) === 'tab';
  const groups = groupVoices(pool ?? []);
  const tabs = [
    ...(hasOwnTab ? [{ value: OWN_TAB_KEY, label: t('Your ElevenLabs voices') }] : []),
    ...groups.map(({ key, title }) => ({ value: key as string, label: t(title) })),
  ];
  if (tabs.length === 0) return head(null);
  const shown = tabs.some((each) => each.value === tab)
    ? tab
    : defaultVoiceTab(value, groups, hasOwnTab ? ownVoices : null);

  const option = (id: string) => ({
    id,
    samples,
    isChosen: id === value,
    onClick: () => {
      const next = reduceSelection(value, id);
      onChange(next, ownVoicePickFor(next, ownVoices));
    },
  });
  return (
    <Tabs value={shown} onChange={setTab} className={styles.groups}>
      {head(<TabStrip segmented aria-label={t('Voice group')} tabs={tabs} />)}
      {shown === OWN_TAB_KEY && (
        <Button kind="quiet" size="sm" busy={isRefreshing} onClick={refresh}>
          {t('Refresh')}
        </Button>
      )}
      {shown !== OWN_TAB_KEY && poolUsesOwnKey(own, backend) && (
        <p className={styles.note}>{t("Kez's voices need a paid ElevenLabs plan on your key.")}</p>
      )}
      {hasOwnTab && (
        <TabPanel value={OWN_TAB_KEY}>
          <VoiceList>
            {ownVoices.map((voice) => (
              <VoiceOption
                key={voice.id}
                {...option(voice.id)}
                name={voice.name}
                detail={commaList(t(ownVoiceCategoryLabel(voice.category)), ownVoiceDetail(voice))}
              />
            ))}
          </VoiceList>
          {ownVoices.length === 0 && (
            <p className={styles.note}>
              {t(
                'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.',
              )}
            </p>
          )}
        </TabPanel>
      )}
      {groups.map(({ key, voices }) => (
        <TabPanel key={key} value={key}>
          <VoiceList>
            {voices.map((voice) => (
              <VoiceOption
                key={voice.id}
                {...option(voice.id)}
                name={voice.label}
                detail={poolVoiceDetail(voice)}
              />
            ))}
          </VoiceList>
        </TabPanel>
      ))}
    </Tabs>
  );
}

function VoiceList({ children }: { children: ReactNode }) {
  const t = useT();
  return (
    <div role="radiogroup" aria-label={t('Voice')} className={styles.voices}>
      {children}
    </div>
  );
}

interface VoiceOptionProps {
  id: string;
  name: string;
  detail: string;
  isChosen: boolean;
  samples: Samples;
  onClick: () => void;
}

function VoiceOption({ id, name, detail, isChosen, samples, onClick }: VoiceOptionProps) {
  return (
    <div className={styles.voice}>
      <SampleButton samples={samples} voiceId={id} name={name} />
      {/* biome-ignore lint/a11y/useSemanticElements: a second press clears the choice */}
      <button type="button" role="radio" aria-checked={isChosen} onClick={onClick}>
        <b>{name}</b>
        <VoiceDetail samples={samples} voiceId={id} text={detail} />
      </button>
    </div>
  );
}
