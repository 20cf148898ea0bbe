import type { SpeechNotice } from '#shared/voice/speech';
import { Listeners } from '../../service/listeners';

const notices = new Listeners<SpeechNotice>('speech notice');

/** Calls `listener` when a line is spoken in a different way than the user has chosen. */
export const onTtsNotice = (listener: (notice: SpeechNotice) => void) => notices.add(listener);

export const emitNotice = (notice: SpeechNotice) => notices.notify(notice);
