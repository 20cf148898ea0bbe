import type { DockAction } from '#shared/entrance/dock';
import { Listeners } from '../../service/listeners';

// What the user asks for on the desktop. Listeners get the companion's id.

const clicks = new Listeners<string>('clicks on her');
export const onDesktopClick = clicks.add.bind(clicks);
export const reportDesktopClick = clicks.notify.bind(clicks);

const edits = new Listeners<string>("the dock's brush");
export const onDesktopEdit = edits.add.bind(edits);
export const reportDesktopEdit = edits.notify.bind(edits);

interface OfferAnswer {
  characterId: string;
  answer: Extract<DockAction, 'decorate' | 'later'>;
}

const answers = new Listeners<OfferAnswer>('answers to her offer');
/** The user's answer to the companion's offer to decorate together. */
export const onOfferAnswer = answers.add.bind(answers);
export const reportOfferAnswer = answers.notify.bind(answers);
