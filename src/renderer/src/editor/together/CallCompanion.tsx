import { useEffect, useEffectEvent, useRef } from 'react';
import { startCall } from '../../call/controller/voiceStore';
import { useVoiceModule } from '../../call/screens/useVoiceModule';
import { VoiceModuleModal } from '../../call/screens/VoiceModuleModal';
import { trackRoomEvent } from '../analytics/session';
import { useEditorStore } from '../editorStore';

interface CallCompanionProps {
  characterId: string;
  name: string;
  /** She is on the line, or the user would rather not. */
  onDone: () => void;
}

/** Calls her from the editor, once the user can be understood. */
export function CallCompanion({ characterId, name, onDone }: CallCompanionProps) {
  const { state, percent, install } = useVoiceModule(characterId);
  const isGuided = useEditorStore(({ guide }) => guide !== null);
  const gate = useRef<'ready' | 'installing' | 'consent'>('ready');

  const note = (outcome: string, about = {}) =>
    trackRoomEvent('kezlink_setup_call', { outcome, guided: isGuided, ...about });
  const follow = useEffectEvent(async () => {
    if (state === 'consent') {
      gate.current = 'consent';
      note('consent_shown', { gate: 'consent' });
    } else if (state === 'installing') {
      const isJoined = gate.current === 'ready';
      gate.current = 'installing';
      note('install_started', isJoined ? { gate: 'installing' } : {});
    } else if (state === 'failed') {
      note('install_failed');
    } else if (state === 'ready') {
      note('started', { gate: gate.current });
      await startCall(characterId).catch(() => note('error', { gate: gate.current }));
      onDone();
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each state is told once
  useEffect(() => void follow(), [state]);

  if (state === 'checking' || state === 'ready') return null;
  const decline = () => {
    if (state === 'consent') note('declined', { gate: 'consent' });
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
