import { lazy, Suspense } from 'react';
import { kez } from '../../link/kez';
import { useCompanion } from '../../stores/companions';
import { useUiStore } from '../../stores/uiStore';
import { DesktopHint } from './DesktopHint';
import { endDesktopHint, endIntro, type LiveHint, useFlowStore } from './flowStore';
import { LiveCard, type LiveCardEnd } from './LiveCard';
import { revealAndOffer } from './revealAndOffer';

const FirstLinkIntro = lazy(() => import('../intro/FirstLinkIntro'));

/** The film and notes that are shown over every screen while a companion moves onto the desktop. */
export default function KezlinkFlowHost() {
  const { intro, liveHint, desktopHint } = useFlowStore();
  const isWithRooms = useUiStore(
    ({ view, modal }) => view.kind === 'room-editor' || modal?.kind === 'move-in',
  );
  const name = useCompanion(liveHint?.characterId)?.name ?? '';
  if (intro) {
    return (
      <Suspense>
        <FirstLinkIntro key={intro.seq} request={intro} onDone={() => endIntro(intro)} />
      </Suspense>
    );
  }
  if (liveHint) {
    return (
      <LiveCard
        characterId={liveHint.characterId}
        name={name}
        surface="app_window"
        onDone={(end) => showDesktop(liveHint, end)}
      />
    );
  }
  if (desktopHint && !isWithRooms) {
    return (
      <DesktopHint
        key={desktopHint.seq}
        hint={desktopHint}
        onDone={() => endDesktopHint(desktopHint)}
      />
    );
  }
  return null;
}

/** Shows the desktop if the room is new or the user has minimized other windows for it. */
function showDesktop({ characterId, fresh }: LiveHint, end: LiveCardEnd): void {
  useFlowStore.setState({ liveHint: null });
  if (fresh) void revealAndOffer(characterId, 'move_in');
  else if (end === 'minimized') {
    kez.kezlinkStage({ action: 'reveal', purpose: 'move_in', characterId }).catch(() => {});
  }
}
