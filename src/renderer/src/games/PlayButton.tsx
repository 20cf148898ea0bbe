import type { ComponentProps } from 'react';
import { hasGames } from '#shared/games/catalogue';
import { Button } from '../components/Button';
import { useUiStore } from '../stores/uiStore';

/** Opens the list of games to play with a companion. */
export function PlayButton({
  characterId,
  onClick,
  ...button
}: { characterId: string } & ComponentProps<typeof Button>) {
  if (!hasGames()) return null;
  return (
    <Button
      {...button}
      onClick={(event) => {
        onClick?.(event);
        useUiStore.getState().openModal({ kind: 'games-picker', characterId });
      }}
    />
  );
}
