export { castSheet, writeSheet } from './cast';
export { mulberry32 } from './chance';
export { type Rolled, rollFields } from './roll';
export { type CharacterSheet, CharacterSheetSchema, sheetOf, stripFences } from './sheet';
export { rollVoice, type Seed, VOICES } from './voices';
