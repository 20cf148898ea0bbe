import { useEffect, useState } from 'react';
import { ScreenReaderText } from '../../components/ScreenReaderText';
import { t, useT } from '../../i18n/lang';
import type { VoiceState } from '../controller/state';
import { useVoiceStore } from '../controller/voiceStore';

/** Announces changes of the call, such as muting, to screen readers. */
export function CallNews() {
  const t = useT();
  const isReconnecting = useVoiceStore((state) => state.reconnecting);
  const [news, setNews] = useState('');
  useEffect(
    () =>
      useVoiceStore.subscribe((now, before) => {
        setNews((last) => (now.participants.length > 0 ? (newsOf(now, before) ?? last) : ''));
      }),
    [],
  );
  return (
    <>
      <ScreenReaderText aria-live="polite">{news}</ScreenReaderText>
      {/* A separate text, so that neither replaces the other before it is read. */}
      <ScreenReaderText aria-live="polite">
        {isReconnecting ? t('Reconnecting…') : ''}
      </ScreenReaderText>
    </>
  );
}

function newsOf(now: VoiceState, before: VoiceState): string | undefined {
  if (now.muted !== before.muted) return now.muted ? t('Muted') : t('Unmuted');
  if (now.deafened !== before.deafened) return now.deafened ? t('Deafened') : t('Undeafened');
  return undefined;
}
