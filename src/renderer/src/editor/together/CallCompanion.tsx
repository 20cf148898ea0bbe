import { useEffect, useEffectEvent, useRef } from 'react';
import { startCall } from '../../call/controller/voiceStore';
import { useVoiceModule } from '../../call/screens/useVoiceModule';
import { VoiceModuleModal } from '../../call/screens/VoiceModuleModal';
import { trackRoomEvent } from '../analytics/session';
import { useEditorStore } from '../editorStore';

interface CallCompanionProps {
  characterId: string;
  name: string;
  /** Called when the call has started or the user has declined. */
  onDone: () => void;
}

/** Calls the companion from the editor, after installing speech recognition if necessary. */
export function CallCompanion({ characterId, name, onDone }: CallCompanionProps) {
  const { state, percent, install } = useVoiceModule(characterId);
  const isGuided = useEditorStore(({ guide }) => guide !== null);
  const gate = useRef<'ready' | 'installing' | 'consent'>('ready');

  const trackCall = (outcome: string, about = {}) =>
    trackRoomEvent('kezlink_setup_call', { outcome, guided: isGuided, ...about });
  const follow = useEffectEvent(async () => {
    if (state === 'consent') {
      gate.current = 'consent';
      trackCall('consent_shown', { gate: 'consent' });
    } else if (state === 'installing') {
      const isJoined = gate.current === 'ready';
      gate.current = 'installing';
      trackCall('install_started', isJoined ? { gate: 'installing' } : {});
    } else if (state === 'failed') {
      trackCall('install_failed');
    } else if (state === 'ready') {
      trackCall('started', { gate: gate.current });
      await startCall(characterId).catch(() => trackCall('error', { gate: gate.current }));
      onDone();
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: track each state once
  useEffect(() => void follow(), [state]);

  if (state === 'checking' || state === 'ready') return null;
  const decline = () => {
    if (state === 'consent') trackCall('declined', { gate: 'consent' });
    onDone();
  };
  return (
    <VoiceModuleModal
      name={name}
      state={state}
      percent={percent}
      onInstall={install}
      onClose={decline}
    />
  );
}
