import { paletteWords } from '#shared/rooms/colourWords';
import { t } from '../../i18n/lang';
import { packWords } from '../packWords';

/** Colours for `Swatches`, by the names that people have for them. */
export const colourChoice = (colours: readonly string[]) =>
  paletteWords(colours).map(({ colour, word }) => ({
    value: colour,
    name: t(packWords(word)),
    look: colour,
  }));
