import { useEffect, useEffectEvent, useState } from 'react';
import { backseatGame, type GameSelection } from '#shared/backseat/games';
import { kez } from '../link/kez';
import { ScreenAccessGate } from './ScreenAccessGate';
import { SourcePicker } from './SourcePicker';
import { showTo } from './showTo';

interface ShareDialogProps {
  characterId: string;
  /** What the user is about to play. */
  game?: GameSelection;
  /** They choose the window themselves, also where it could be found. */
  manual?: boolean;
  onClose: () => void;
}

/** Shows a companion what is on the user's screen. */
export default function ShareDialog({ manual, ...props }: ShareDialogProps) {
  const { characterId, game, onClose } = props;
  const [canSee, setCanSee] = useState<boolean>();
  useEffect(() => {
    void screenAccess().then(setCanSee);
  }, []);

  const finds = game && !manual && backseatGame(game.gameId)?.autoShare ? game : null;
  const handOn = useEffectEvent(() => {
    if (!finds) return;
    onClose();
    void showTo(characterId, { game: finds });
  });
  useEffect(() => {
    if (canSee) handOn();
  }, [canSee]);

  if (canSee === false) return <ScreenAccessGate {...props} onGranted={() => setCanSee(true)} />;
  return canSee && !finds && <SourcePicker {...props} />;
}

/** Whether the program may see the user's screen. Only a Mac asks for that. */
async function screenAccess(): Promise<boolean> {
  if (kez.platform !== 'darwin') return true;
  try {
    const status = await kez.permissionsStatus('screen');
    return status === 'granted' || (await kez.permissionsProbeScreen());
  } catch {
    return true;
  }
}
