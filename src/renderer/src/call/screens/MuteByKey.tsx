import { KEYS } from '../../components/keys';
import { setMuted, useVoiceStore } from '../controller/voiceStore';
import { useIsInCall } from './callers';

/** A hidden button for the keyboard shortcut, which mutes the user on every screen. */
export function MuteByKey() {
  const isInCall = useIsInCall();
  const toggle = () => setMuted(!useVoiceStore.getState().muted);
  return isInCall && <button type="button" hidden aria-keyshortcuts={KEYS.mute} onClick={toggle} />;
}
