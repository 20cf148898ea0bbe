/** The game's ground: a valley at dusk, calm at its left. */
export const Valley = ({ className }: { className?: string }) => (
  <img className={className} src="./img/games/minecraft.webp" alt="" />
);
