import type { ReactNode } from 'react';
import type { LibraryVoice } from '#shared/voice/voices';
import { Button } from '../../components/Button';
import { DotsIcon } from '../../components/icons';
import { Menu, MenuChoice } from '../../components/Menu';
import { useT } from '../../i18n/lang';
import { usePreferences } from '../../stores/preferences';
import { isUnlistedVoice, type VoiceSelection } from './lists';
import { libraryPasteShown } from './offers';
import { SampleButton, VoiceDetail } from './SampleButton';
import { useLibraryStatus } from './useLibraryStatus';
import type { Samples } from './useSamples';
import type { VoiceLists } from './useVoiceLists';
import styles from './VoicePicker.module.css';

const AUTO = 'auto';
const NONE = 'none';

interface CurrentVoiceProps extends VoiceSelection {
  lists: VoiceLists;
  /** Voices of the public library that the user has looked up. */
  found: readonly LibraryVoice[];
  samples: Samples;
  onRemoved: () => void;
  /** Shown at the right of the voice. */
  children?: ReactNode;
}

/** Shows the chosen voice, with the options for no voice and for a choice by Kez. */
export function CurrentVoice({
  value,
  valueOwn,
  onChange,
  lists: { pool, own, hasSamples },
  found,
  samples,
  onRemoved,
  children,
}: CurrentVoiceProps) {
  const t = useT();
  const backend = usePreferences((state) => state.ai_backend_kind);
  const isLibrary = valueOwn?.source === 'library';
  const isChecked = isLibrary && libraryPasteShown(backend, false);
  const status = useLibraryStatus(isChecked ? value : null, onRemoved);

  function nameOf(id: string | null): string {
    if (id === null) return t('Auto: let Kez pick');
    if (id === NONE) return t('No voice');
    return (
      pool?.find((voice) => voice.id === id)?.label ??
      own?.voices.find((voice) => voice.id === id)?.name ??
      found.find(({ voiceId }) => voiceId === id)?.name ??
      valueOwn?.name ??
      (pool ? t('Current voice') : '')
    );
  }
  function noteOnUnlisted(): string | null {
    if (isLibrary) {
      return status === 'removed'
        ? t('No longer available. A similar Kez voice speaks for them until you pick another.')
        : null;
    }
    if (valueOwn) {
      return backend === 'cloud-proxy'
        ? t(
            'From your ElevenLabs account. Without your ElevenLabs key, a Kez voice speaks for them.',
          )
        : null;
    }
    return hasSamples
      ? null
      : t('Sign in to play the current voice sample. Picking a voice still works.');
  }
  const name = nameOf(value);
  const isUnlisted = isUnlistedVoice(value, [...(pool ?? []), ...(own?.voices ?? [])]);
  const note = isUnlisted && noteOnUnlisted();
  return (
    <>
      <div className={styles.current}>
        {value && value !== NONE && <SampleButton samples={samples} voiceId={value} name={name} />}
        <span>
          <b>{name}</b>
          {value && <VoiceDetail samples={samples} voiceId={value} text="" />}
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
        {children}
      </div>
      {note && <p className={styles.note}>{note}</p>}
    </>
  );
}
