/** Beastkin are people with the ears, the tail and a few opinions of an animal. */
export const BEASTKIN: readonly (readonly [species: string, feature: string])[] = [
  ['fox beastkin', 'russet fox ears that turn towards cake'],
  ['lynx beastkin', 'lynx ears with tufts that tremble at a good line'],
  ['cat beastkin', 'one torn cat ear and a version of the story for each guest'],
  ['wolf beastkin', 'grey wolf ears that go flat at the word "team"'],
  ['otter beastkin', 'small round otter ears that are always a little wet'],
  ['bear beastkin', 'round bear ears and a deep sleep from November on'],
  ['badger beastkin', "striped badger ears that don't like mornings"],
  ['hound beastkin', 'long hound ears that end up in the soup'],
  ['raccoon beastkin', 'raccoon ears and a ringed tail that opens cupboards'],
  ['tiger beastkin', "tiger ears and a tail that says what the face won't"],
];
