import { Listeners } from '../service/listeners';

const heard = new Listeners<{ id: string; level: number }>('voices');
/** Tells how loud a companion speaks just now, 0 to 1, for whoever moves a mouth to it. */
export const onVoiceLevel = heard.add.bind(heard);
export const reportVoiceLevel = heard.notify.bind(heard);
