import { type ReactNode, useRef, useState } from 'react';
import type { VoicePick } from '#shared/voice/choice';
import type { LibraryVoice, OwnVoice } from '#shared/voice/voices';
import { Button } from '../../components/Button';
import { Heard } from '../../components/Heard';
import { DotsIcon } from '../../components/icons';
import { Menu, MenuChoice } from '../../components/Menu';
import { StatusLine } from '../../components/StatusLine';
import { TabPanel, TabStrip, Tabs } from '../../components/Tabs';
import { TextButton } from '../../components/TextButton';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { usePreferences } from '../../stores/preferences';
import { ClipButton } from './ClipButton';
import { ownVoiceCategoryLabel, ownVoiceDetail, poolVoiceDetail } from './copy';
import { LibraryCard } from './LibraryCard';
import {
  defaultVoiceTab,
  ELEVEN_VOICE_LIBRARY_URL,
  groupVoices,
  isUnlistedVoice,
  libraryVoicePick,
  OWN_TAB_KEY,
  ownVoicePickFor,
  reduceSelection,
} from './lists';
import { libraryPasteShown, ownVoicesView, poolUsesOwnKey, voiceLibraryTile } from './offers';
import { sampleTrouble } from './sampleTrouble';
import { assetPathFor, CALMNESS_DEFAULT, PITCH_DEFAULT, type VoiceParams } from './sound';
import { type ClipSource, useClip } from './useClip';
import { useLibraryStatus } from './useLibraryStatus';
import { useVoiceLists } from './useVoiceLists';
import styles from './VoicePicker.module.css';
import { VoiceTuner } from './VoiceTuner';

const AUTO = 'auto';
const NONE = 'none';
const REMEMBERED = 20;

export interface VoicePickerProps {
  /** A voice's id, null for one that is found for her, or "none". */
  value: string | null;
  /** What is known of a voice from outside the pool. */
  valueOwn?: VoicePick | null;
  onChange: (value: string | null, own: VoicePick | null) => void;
  params: VoiceParams;
  onParamsChange: (params: VoiceParams) => void;
  /** Her voice comes from the device, where only its pitch can be changed. */
  localTtsMode?: boolean;
  pitchBypassed?: boolean;
  previewCharacterId?: string;
  /** For analytics. */
  surface?: string;
}

/** Chooses and tunes a companion's voice. */
export function VoicePicker({
  value,
  valueOwn = null,
  onChange,
  params,
  onParamsChange,
  localTtsMode = false,
  pitchBypassed = false,
  previewCharacterId,
  surface = 'other',
}: VoicePickerProps) {
  const t = useT();
  const backend = usePreferences((state) => state.ai_backend_kind);
  const lists = useVoiceLists(localTtsMode);
  const { own, hasKey, hasSamples } = lists;
  const pool = lists.pool ?? [];
  const clip = useClip();
  /** Why the clip with this name wasn't heard. */
  const [trouble, setTrouble] = useState({ name: '', text: '' });
  const [tab, setTab] = useState<string | null>(null);
  const [known, setKnown] = useState<LibraryVoice[]>([]);
  const fetched = useRef(new Map<string, Uint8Array>());

  const track = (event: string, props: Record<string, string | boolean> = {}) =>
    kez.track(event, { surface, ...props });
  const { pitch = PITCH_DEFAULT, calmness = CALMNESS_DEFAULT } = params;
  const tuned = calmness !== CALMNESS_DEFAULT;
  const ownVoices = own?.status === 'ok' ? own.voices : [];
  const ownView = ownVoicesView(own);
  const groups = groupVoices(pool);
  const hasCard = libraryPasteShown(backend, localTtsMode);
  const libraryId = valueOwn?.source === 'library' ? value : null;
  const libraryStatus = useLibraryStatus(hasCard ? libraryId : null, () =>
    track('library_voice_unavailable_shown'),
  );

  const once = (key: string, fetch: () => Promise<Uint8Array>) => async () => {
    const clip = fetched.current.get(key) ?? (await fetch());
    fetched.current.set(key, clip);
    return clip;
  };
  const hasClip = (id: string) => pool.some((voice) => voice.id === id);
  function sourcesOf(id: string): ClipSource[] {
    const synth = once(`${id}|${calmness}`, () => kez.voicePreview({ voiceId: id, calmness }));
    if (tuned) return [synth];
    if (hasClip(id)) return [assetPathFor(id, lists.language), synth];
    if (ownVoices.some((voice) => voice.id === id && voice.hasPreview)) {
      return [once(`own|${id}`, () => kez.voiceOwnPreview({ voiceId: id }))];
    }
    if (known.some(({ voiceId, hasPreview }) => voiceId === id && hasPreview)) {
      return [once(`lib|${id}`, () => kez.voiceLibraryPreview({ voiceId: id }))];
    }
    return [synth];
  }
  async function hear(name: string, sources: ClipSource[], rate = pitch) {
    setTrouble({ name, text: '' });
    try {
      await clip.toggle(name, sources, rate);
    } catch (failure) {
      const why = sampleTrouble(failure, t);
      if (!why) lists.noteNoSamples();
      // A clip that should have come with the program was to be heard by everybody.
      const silent = hasClip(name) && !tuned ? t('Sample unavailable right now.') : '';
      setTrouble({ name, text: why ?? silent });
    }
  }
  const clipButton = (id: string, name: string) => (
    <ClipButton
      clip={clip}
      id={id}
      says={[t('Play {name} sample', { name }), t('Stop {name} sample', { name })]}
      disabled={!hasSamples && (tuned || !hasClip(id))}
      onClick={() => void hear(id, sourcesOf(id))}
    />
  );

  const tuner = (
    <VoiceTuner
      params={params}
      pitchBypassed={pitchBypassed}
      onParamsChange={onParamsChange}
      isOnDevice={localTtsMode}
      isTunable={localTtsMode || (value !== null && value !== NONE)}
      note={!localTtsMode && tuned && !hasSamples ? t('Sign in to hear tuned samples.') : null}
      sample={
        localTtsMode && (
          <ClipButton
            clip={clip}
            id="pitch"
            says={[t('Hear the pitch'), t('Stop the pitch sample')]}
            onClick={() => {
              const voiceId = value && value !== NONE ? { voiceId: value } : {};
              const characterId = previewCharacterId && { characterId: previewCharacterId };
              const preview = () => kez.voicePreview({ ...voiceId, ...characterId });
              void hear('pitch', [preview], pitchBypassed ? 1 : pitch);
            }}
          />
        )
      }
    />
  );
  const failed = trouble.text && (
    <StatusLine state="failed" className={styles.note}>
      {trouble.text}
    </StatusLine>
  );
  if (localTtsMode) {
    return (
      <div className={styles.picker}>
        {tuner}
        {failed}
      </div>
    );
  }

  const isUnlisted = isUnlistedVoice(value, [...pool, ...ownVoices]);
  const currentName =
    value === null
      ? t('Auto: let Kez pick')
      : value === NONE
        ? t('No voice')
        : (pool.find(({ id }) => id === value)?.label ??
          ownVoices.find(({ id }) => id === value)?.name ??
          known.find(({ voiceId }) => voiceId === value)?.name ??
          valueOwn?.name ??
          (lists.pool ? t('Current voice') : ''));
  const currentNote = !isUnlisted
    ? null
    : valueOwn?.source === 'library'
      ? libraryStatus === 'removed' &&
        t('No longer available. A similar Kez voice speaks for them until you pick another.')
      : valueOwn
        ? backend === 'cloud-proxy' &&
          t(
            'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.',
          )
        : !hasSamples &&
          t('Sign in to play the current voice sample. Picking a voice still works.');

  const tabs = [
    ...(ownView === 'tab' ? [{ value: OWN_TAB_KEY, label: t('Your ElevenLabs voices') }] : []),
    ...groups.map(({ key, title }) => ({ value: key as string, label: t(title) })),
  ];
  const shown = tabs.some((each) => each.value === tab)
    ? tab
    : defaultVoiceTab(value, groups, ownView === 'tab' ? ownVoices : null);
  const choose = (id: string) => {
    const next = reduceSelection(value, id);
    onChange(next, ownVoicePickFor(next, ownVoices));
  };
  /** What a voice is like, or why it wasn't heard. */
  const about = (id: string, usual: string) => {
    const hasFailed = trouble.name === id && trouble.text !== '';
    return <small data-failed={hasFailed || undefined}>{hasFailed ? trouble.text : usual}</small>;
  };
  const row = (id: string, name: string, detail: string) => (
    <div key={id} className={styles.voice}>
      {clipButton(id, name)}
      {/* biome-ignore lint/a11y/useSemanticElements: pressed again, it lets go of the voice */}
      <button type="button" role="radio" aria-checked={id === value} onClick={() => choose(id)}>
        <b>{name}</b>
        {about(id, detail)}
      </button>
    </div>
  );
  const ownRow = (voice: OwnVoice) =>
    row(
      voice.id,
      voice.name,
      [t(ownVoiceCategoryLabel(voice.category)), ownVoiceDetail(voice)].filter(Boolean).join(', '),
    );
  const browse = voiceLibraryTile(hasKey, localTtsMode, own);
  const link = (
    <TextButton
      onClick={() => {
        track('voice_library_opened', {
          key: browse === 'with_key' ? 'saved' : 'none',
          backend: backend === 'local' ? 'local' : 'cloud',
        });
        kez.openExternal(ELEVEN_VOICE_LIBRARY_URL).catch(() => {});
      }}
    >
      {t('Browse the Voice Library')}
    </TextButton>
  );

  return (
    <div className={styles.picker}>
      <Heard role="status">{trouble.text}</Heard>
      {backend === 'local' && hasKey === false && (
        <Note isAlert>
          {t(
            'Not connected to Kez cloud or an ElevenLabs key. Custom voices will not play. Local voice packs still work.',
          )}
        </Note>
      )}
      <div className={styles.current}>
        {value && value !== NONE && clipButton(value, currentName)}
        <span>
          <b>{currentName}</b>
          {value && about(value, '')}
        </span>
        <Menu trigger={<Button kind="quiet" icon={<DotsIcon />} aria-label={t('Voice options')} />}>
          <MenuChoice
            value={value === null ? AUTO : value === NONE ? NONE : null}
            options={[
              { value: AUTO, label: t('Auto: let Kez pick') },
              { value: NONE, label: t('No voice') },
            ]}
            onChange={(next) => onChange(next === AUTO ? null : NONE, null)}
          />
        </Menu>
      </div>
      {currentNote && <Note>{currentNote}</Note>}
      {ownView === 'hint' && (
        <Note>
          {own?.status === 'bad_key'
            ? t('Could not read your ElevenLabs voices. Check your ElevenLabs key in Playtime.')
            : t('Could not load your ElevenLabs voices right now.')}
        </Note>
      )}
      {tabs.length > 0 && (
        <Tabs value={shown} onChange={setTab}>
          <TabStrip aria-label={t('Voice group')} tabs={tabs} />
          {shown === OWN_TAB_KEY && (
            <Button kind="quiet" size="sm" busy={lists.isRefreshing} onClick={lists.refresh}>
              {t('Refresh')}
            </Button>
          )}
          {shown !== OWN_TAB_KEY && poolUsesOwnKey(own, backend) && (
            <Note>{t("Kez's voices need a paid ElevenLabs plan on your key.")}</Note>
          )}
          {tabs.map((each) => (
            <TabPanel key={each.value} value={each.value}>
              <div role="radiogroup" aria-label={t('Voice')} className={styles.voices}>
                {each.value === OWN_TAB_KEY
                  ? ownVoices.map(ownRow)
                  : groups
                      .find(({ key }) => key === each.value)
                      ?.voices.map((voice) => row(voice.id, voice.label, poolVoiceDetail(voice)))}
              </div>
              {each.value === OWN_TAB_KEY && ownVoices.length === 0 && (
                <Note>
                  {t(
                    'No voices in your ElevenLabs account yet. Voices you clone, design or save there show up here.',
                  )}
                </Note>
              )}
            </TabPanel>
          ))}
        </Tabs>
      )}
      {lists.poolFailed && (
        <StatusLine state="failed">{t('Could not load the voice list.')}</StatusLine>
      )}
      {hasCard ? (
        <LibraryCard
          value={value}
          track={track}
          link={link}
          clipButton={clipButton}
          about={about}
          onKnown={(voice) =>
            setKnown((all) =>
              [voice, ...all.filter(({ voiceId }) => voiceId !== voice.voiceId)].slice(
                0,
                REMEMBERED,
              ),
            )
          }
          onUse={(voice) => onChange(voice.voiceId, libraryVoicePick(voice))}
        />
      ) : (
        browse && (
          <Note>
            {link}{' '}
            {browse === 'with_key'
              ? t('Voices you save there show up under Your ElevenLabs voices. Paid plans only.')
              : t('To use one, add your ElevenLabs key in Playtime. Paid plans only.')}
          </Note>
        )
      )}
      {tuner}
    </div>
  );
}

const Note = ({ isAlert, children }: { isAlert?: boolean; children: ReactNode }) => (
  <p role={isAlert ? 'alert' : undefined} className={styles.note}>
    {children}
  </p>
);
