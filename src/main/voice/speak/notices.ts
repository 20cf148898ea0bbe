import type { SpeechNotice } from '#shared/voice/speech';
import { Listeners } from '../../service/listeners';

const notices = new Listeners<SpeechNotice>('speech notice');

/** Told each time that a line is spoken in another way than was chosen. */
export const onTtsNotice = (listener: (notice: SpeechNotice) => void) => notices.add(listener);

export const emitNotice = (notice: SpeechNotice) => notices.notify(notice);
