import { Listeners } from '../service/listeners';

const levels = new Listeners<{ id: string; level: number }>('voices');
/** Reports how loud a companion is speaking, from 0 to 1, to move her mouth. */
export const onVoiceLevel = levels.add.bind(levels);
export const reportVoiceLevel = levels.notify.bind(levels);
