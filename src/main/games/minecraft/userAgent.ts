/** How the program introduces itself to the services of the game and of its mods. */
export const USER_AGENT = 'Kez/0.1.0 (desktop app)';
