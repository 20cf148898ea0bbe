import { cells } from './tables';

/**
 * Beastkin are people with an animal's ears, tail and habits. First what a picture can show, then
 * how a text describes it.
 */
export const BEASTKIN = cells(`
fox beastkin | russet fox ears and a fox's tail | russet fox ears that turn towards cake
lynx beastkin | lynx ears with long tufts | lynx ears with tufts that tremble at a good line
cat beastkin | cat ears, one of them torn | one torn cat ear and a version of the story for each guest
wolf beastkin | grey wolf ears and a wolf's tail | grey wolf ears that go flat at the word "team"
otter beastkin | small round otter ears | small round otter ears that are always a little wet
bear beastkin | round bear ears | round bear ears and a deep sleep from November on
badger beastkin | striped badger ears | striped badger ears that don't like mornings
hound beastkin | long hanging hound ears | long hound ears that end up in the soup
raccoon beastkin | raccoon ears and a ringed tail | raccoon ears and a ringed tail that opens cupboards
tiger beastkin | tiger ears and a striped tail | tiger ears and a tail that says what the face won't
`).map(([species = '', shown = '', text = '']) => ({ species, shown, text }));
