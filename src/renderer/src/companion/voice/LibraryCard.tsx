import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { LibraryRefusal, LibraryVoice } from '#shared/voice/voices';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { TextField } from '../../components/TextField';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { libraryReasonCopy, libraryVoiceDetail } from './copy';
import { SampleButton, VoiceDetail } from './SampleButton';
import type { Samples } from './useSamples';
import styles from './VoicePicker.module.css';

type State =
  | { is: 'idle' | 'looking' }
  | { is: 'found' | 'adding'; voice: LibraryVoice }
  | { is: 'rejected'; reason: LibraryRefusal['reason'] };

interface LibraryCardProps {
  value: string | null;
  link: ReactNode;
  samples: Samples;
  onKnown: (voice: LibraryVoice) => void;
  onUse: (voice: LibraryVoice) => void;
  track: (event: string, props?: Record<string, string | boolean>) => void;
}

const UNAVAILABLE: LibraryRefusal = { ok: false, reason: 'unavailable' };

/** Finds a voice of the public library by its link. */
export function LibraryCard({ value, link, samples, onKnown, onUse, track }: LibraryCardProps) {
  const t = useT();
  const [text, setText] = useState('');
  const [state, setState] = useState<State>({ is: 'idle' });
  /** The latest callbacks, because they may change during a lookup; `null` after unmounting. */
  const callbacks = useRef<Pick<LibraryCardProps, 'onKnown' | 'onUse'> | null>(null);
  useEffect(() => {
    callbacks.current = { onKnown, onUse };
    return () => {
      callbacks.current = null;
    };
  });
  const isBusy = state.is === 'looking' || state.is === 'adding';

  function refuse(reason: LibraryRefusal['reason'], stage: 'lookup' | 'add') {
    track('library_voice_rejected', { reason, stage });
    setState({ is: 'rejected', reason });
  }
  async function search(link: string) {
    const input = link.trim();
    if (!input || isBusy) return;
    setState({ is: 'looking' });
    const found = await kez.voiceLibraryLookup({ input }).catch(() => UNAVAILABLE);
    if (!callbacks.current) return;
    if (!found.ok) return refuse(found.reason, 'lookup');
    callbacks.current.onKnown(found.voice);
    setState({ is: 'found', voice: found.voice });
  }
  async function use(voice: LibraryVoice) {
    track('library_voice_add_attempted');
    setState({ is: 'adding', voice });
    const input = voice.voiceId;
    const added = await kez.voiceLibraryAdd({ input }).catch(() => UNAVAILABLE);
    if (!callbacks.current) return;
    if (!added.ok) return refuse(added.reason, 'add');
    track('library_voice_added', { already: added.already });
    callbacks.current.onKnown(added.voice);
    callbacks.current.onUse(added.voice);
    setText('');
    setState({ is: 'idle' });
  }

  const voice = 'voice' in state ? state.voice : null;
  const isUsed = voice?.voiceId === value;
  return (
    <section className={styles.library} aria-label={t('Use a voice from the library')}>
      <h3>{t('Use a voice from the library')}</h3>
      <form
        onSubmit={(event) => {
          event.preventDefault();
          void search(text);
        }}
        onPaste={(event) => {
          const pasted = event.clipboardData.getData('text').trim();
          if (!pasted) return;
          event.preventDefault();
          setText(pasted);
          void search(pasted);
        }}
      >
        <TextField
          aria-label={t('Voice Library link or voice ID')}
          placeholder={t('Voice Library link or voice ID')}
          maxLength={2048}
          disabled={isBusy}
          value={text}
          onChange={(next) => {
            setText(next);
            if (!isBusy) setState({ is: 'idle' });
          }}
        />
        <Button type="submit" kind="secondary" disabled={isBusy || !text.trim()}>
          {state.is === 'looking' ? t('Looking up...') : t('Look up')}
        </Button>
      </form>
      {voice && (
        <div className={styles.current}>
          {voice.hasPreview && (
            <SampleButton samples={samples} voiceId={voice.voiceId} name={voice.name} />
          )}
          <span>
            <b>{voice.name}</b>
            <VoiceDetail
              samples={samples}
              voiceId={voice.voiceId}
              text={libraryVoiceDetail(voice)}
            />
          </span>
          <Button size="sm" disabled={isUsed || isBusy} onClick={() => void use(voice)}>
            {isUsed ? t('In use') : state.is === 'adding' ? t('Adding...') : t('Use this voice')}
          </Button>
        </div>
      )}
      {state.is === 'rejected' && (
        <StatusLine state="failed">{t(libraryReasonCopy(state.reason))}</StatusLine>
      )}
      <p className={styles.note}>{link}</p>
    </section>
  );
}
