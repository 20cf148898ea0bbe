import { useEffect, useState } from 'react';
import { ScreenReaderText } from '../../components/ScreenReaderText';
import { t } from '../../i18n/lang';
import type { VoiceState } from '../controller/state';
import { useVoiceStore } from '../controller/voiceStore';

/** Announces changes of the call, such as muting, to screen readers. */
export function CallNews() {
  const [news, setNews] = useState('');
  useEffect(
    () =>
      useVoiceStore.subscribe((now, before) => {
        setNews((last) => (now.participants.length > 0 ? (newsOf(now, before) ?? last) : ''));
      }),
    [],
  );
  return <ScreenReaderText aria-live="polite">{news}</ScreenReaderText>;
}

function newsOf(now: VoiceState, before: VoiceState): string | undefined {
  if (now.muted !== before.muted) return now.muted ? t('Muted') : t('Unmuted');
  if (now.deafened !== before.deafened) return now.deafened ? t('Deafened') : t('Undeafened');
  if (now.reconnecting === before.reconnecting) return undefined;
  // Announce no reconnection: the user hears the answer itself.
  return now.reconnecting ? t('Reconnecting…') : '';
}
