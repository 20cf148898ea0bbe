import { useEffect, useRef, useState } from 'react';
import type { BackseatGameInfo, GameResolution } from '#shared/backseat/games';
import { kez } from '../../link/kez';

type ErrorCode = Extract<GameResolution, { kind: 'error' }>['code'];

/** Why there are no games to choose from. */
export type Notice = 'none' | 'offline' | ErrorCode;

interface Found {
  games?: readonly BackseatGameInfo[];
  notice?: Notice;
}

/** The popular worlds of a game, and those that somebody looks for. `onFound` gets what a link leads to. */
export function useGameSearch(gameId: string, onFound: (game: BackseatGameInfo) => void) {
  const [popular, setPopular] = useState<readonly BackseatGameInfo[]>();
  const [found, setFound] = useState<Found>({});
  const [isBusy, setBusy] = useState(false);
  const asked = useRef(0);

  useEffect(() => {
    let isOpen = true;
    kez
      .backseatGamePopular(gameId)
      .catch(() => [])
      .then((games) => {
        if (isOpen) setPopular(games);
      });
    return () => {
      isOpen = false;
      asked.current++;
    };
  }, [gameId]);

  /** Shows what is popular again. An answer that is still to come is nobody's any more. */
  function clear() {
    asked.current++;
    setBusy(false);
    setFound({});
  }

  async function search(text: string) {
    const mine = ++asked.current;
    setBusy(true);
    const answer = await kez
      .backseatGameResolve(gameId, text)
      .catch(() => ({ kind: 'error', code: 'network' }) as const);
    if (mine !== asked.current) return;
    setBusy(false);
    if (answer.kind === 'error') setFound((last) => ({ ...last, notice: answer.code }));
    else if (answer.kind === 'game') {
      setFound({ games: [answer.game] });
      onFound(answer.game);
    } else if (answer.results.length === 0) setFound({ notice: 'none' });
    else setFound({ games: answer.results });
  }

  const isOffline = popular?.length === 0 && !found.games;
  return {
    games: found.games ?? popular,
    /** They answer what the user typed. */
    isSearched: found.games !== undefined,
    notice: found.notice ?? (isOffline ? 'offline' : undefined),
    isBusy,
    search,
    clear,
  };
}
