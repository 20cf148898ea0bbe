import { paletteWords } from '#shared/rooms/colourWords';
import { t } from '../../i18n/lang';
import { packWords } from '../packWords';

/** Returns colours with their names for `Swatches`. */
export const colourChoice = (colours: readonly string[]) =>
  paletteWords(colours).map(({ colour, word }) => ({
    value: colour,
    name: t(packWords(word)),
    look: colour,
  }));
