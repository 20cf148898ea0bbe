import { app } from 'electron';
import { tryOut } from '#shared/games/catalogue';

/** What a development run can play although it isn't out, such as "stardew,chess". */
export const triedGames = (!app.isPackaged && process.env.KEZ_TRY_GAMES) || '';

tryOut(triedGames.split(','));
