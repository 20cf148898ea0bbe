/** The game's background: a valley at dusk, plain at its left, where the text is. */
export const Valley = ({ className }: { className?: string }) => (
  <img className={className} src="./img/games/minecraft.webp" alt="" />
);
