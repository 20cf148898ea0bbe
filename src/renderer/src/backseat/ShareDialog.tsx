import { useEffect, useEffectEvent, useState } from 'react';
import { backseatGame, type GameSelection } from '#shared/backseat/games';
import { kez } from '../link/kez';
import { ScreenAccessGate } from './ScreenAccessGate';
import { SourcePicker } from './SourcePicker';
import { showTo } from './showTo';

interface ShareDialogProps {
  characterId: string;
  /** The game that the user is about to play. */
  game?: GameSelection;
  /** The user picks the window, even if it could be found automatically. */
  manual?: boolean;
  onClose: () => void;
}

/** Shares the screen with a companion: asks for access and for the window, if necessary. */
export default function ShareDialog({ manual, ...props }: ShareDialogProps) {
  const { characterId, game, onClose } = props;
  const [canSee, setCanSee] = useState<boolean>();
  useEffect(() => {
    void screenAccess().then(setCanSee);
  }, []);

  const autoShared = game && !manual && backseatGame(game.gameId)?.autoShare ? game : null;
  const startAutoShare = useEffectEvent(() => {
    if (!autoShared) return;
    onClose();
    void showTo(characterId, { game: autoShared });
  });
  useEffect(() => {
    if (canSee) startAutoShare();
  }, [canSee]);

  if (canSee === false) return <ScreenAccessGate {...props} onGranted={() => setCanSee(true)} />;
  return canSee && !autoShared && <SourcePicker {...props} />;
}

/** Whether the program may record the screen. Only macOS restricts that. */
async function screenAccess(): Promise<boolean> {
  if (kez.platform !== 'darwin') return true;
  try {
    const status = await kez.permissionsStatus('screen');
    return status === 'granted' || (await kez.permissionsProbeScreen());
  } catch {
    return true;
  }
}
