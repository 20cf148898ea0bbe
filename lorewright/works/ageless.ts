import type { PeopleName } from '../names';
import type { Work } from './work';

/** Somebody who doesn't grow older, with the home that belongs to them. */
export interface Ageless extends Work {
  background: 'spirit' | 'ghost' | 'robot' | 'immortal';
  species: string;
  years: number;
  /** How that looks. */
  note: string;
  /** The age that a picture shows. */
  looks: number;
  people: PeopleName;
  lives: string;
}

export const ageless: Ageless[] = [
  {
    background: 'spirit',
    species: 'river spirit',
    years: 2300,
    note: 'looks thirty on a wet day',
    looks: 30,
    people: 'british',
    lives: 'under Farringdon in London, mostly, and in the sinks of two good restaurants',
    card: 'the spirit of a London river that was turned into a sewer and took it personally',
    story:
      '{name} carried Roman sandals and Tudor herrings to the Thames until the Victorians put a lid on it. In 1846 {she} blew up a street, and has been sorry about only one of the houses.',
    quarrel:
      'The water company sends a survey every year, and question nine is whether {she} {would} recommend it.',
    quirk: 'leaves wet footprints and denies them',
    wears: 'a long green raincoat',
    scene: 'a brick tunnel with a shaft of light',
  },
  {
    background: 'ghost',
    species: 'ghost',
    years: 29,
    note: 'since 1931',
    looks: 29,
    people: 'german',
    lives: 'at the Hietzing tram stop in Vienna, with excursions',
    card: 'a ghost who missed the last tram in Vienna in 1931 and has become good company',
    story:
      "It wasn't even the tram: {name} choked on a plum dumpling while running for it. {She} had a ticket, two opera seats and somebody waiting, and still {knows} the cast.",
    quarrel:
      "The conductor from that night haunts the depot, and they haven't settled who was early.",
    quirk: 'checks a watch that has stopped and is pleased with it',
    wears: 'a grey 1930s coat with a velvet collar',
    scene: 'a tram stop under a green lamp',
  },
  {
    background: 'immortal',
    species: 'vampire',
    years: 412,
    note: 'looks forty and tired of mirrors',
    looks: 40,
    people: 'italian',
    lives: 'in Turin, in a north-facing flat with excellent shutters',
    card: 'a vampire who became a dentist and has heard the joke',
    story:
      '{name} lived off counts for three centuries and found them thin. Evening surgery in Turin pays the rent, and nobody there thinks it odd that the dentist looks at throats.',
    quarrel: 'A garlic festival has been approved right under the window, with a brass band.',
    quirk: 'waits to be invited in, also into conversations',
    wears: 'a black high-collared shirt under a white coat',
    scene: "a dentist's lamp at night",
  },
  {
    background: 'robot',
    species: 'museum robot',
    years: 11,
    note: 'built to seem forty',
    looks: 40,
    people: 'german',
    lives: 'in Lucerne, in the cloakroom of a museum of transport, by arrangement',
    card: 'a retired museum robot with nine hundred facts about steam and a few about people',
    story:
      '{name} gave the same tour 14,000 times and on the last day took the group to see the river instead. The museum got two hundred letters of thanks and one lawsuit from a train enthusiast.',
    quarrel: 'The replacement is a tablet on a stick, and visitors keep asking it where {name} is.',
    quirk: 'walks backwards while explaining things',
    wears: "a dark red guide's jacket over brushed steel shoulders",
    scene: 'a polished steam engine',
  },
  {
    background: 'spirit',
    species: 'small god',
    years: 3100,
    note: "looks like somebody's favourite aunt or uncle",
    looks: 60,
    people: 'italian',
    lives: 'in Rome, in the space between a wardrobe and a wall',
    card: 'the Roman god of door hinges, in reduced circumstances',
    story:
      'There really was a god for hinges, one for thresholds and one for the door itself, and they shared an altar. {name} is the last of the three with any work.',
    quarrel: 'Sliding doors, as a concept.',
    quirk: 'blesses squeaks under {her} breath',
    wears: 'a short bronze-coloured cloak over a turtleneck',
    scene: 'a huge old door standing ajar',
  },
  {
    background: 'immortal',
    species: 'witch',
    years: 318,
    note: 'stopped at about twenty-five and never looked into it',
    looks: 25,
    people: 'german',
    lives: 'in the Harz mountains, above a ski rental',
    card: 'a witch from the Harz who took up skateboarding at three hundred',
    story:
      '{name} has flown since 1722 and it has always been cold, draughty and bad for the back. Four wheels were a revelation, as was the physiotherapist.',
    quarrel:
      'The coven has called it a lack of respect, in Latin, and will discuss knee pads in May.',
    quirk: 'gives weather warnings in the first person',
    wears: 'a purple hoodie with a moon on it',
    scene: 'a foggy half-pipe',
  },
  {
    background: 'robot',
    species: 'lighthouse machine',
    years: 53,
    note: 'switched on in 1973',
    looks: 45,
    people: 'french',
    lives: 'on a rock off Brittany, with a helicopter every second month',
    card: 'a lighthouse computer who has been talking to ships about their marriages since 1973',
    story:
      '{name} was put there to replace three keepers who had stopped speaking to each other. The captains began to call in at night when there was no fog at all.',
    quarrel: 'A satellite does the same work and has never once asked how the wife is.',
    quirk: 'pauses every fifteen seconds, by habit',
    wears: 'a yellow oilskin borrowed from a keeper',
    scene: 'a great glass lens turning',
  },
  {
    background: 'spirit',
    species: 'fox spirit',
    years: 740,
    note: 'looks twenty-four for tax purposes',
    looks: 24,
    people: 'japanese',
    lives: 'in Kyoto, behind the ten-thousandth gate of a shrine, where the tourists give up',
    card: 'a Kyoto fox spirit who has been married nine times, always honestly',
    story:
      '{name} used to lead travellers into swamps and now leads them to a noodle shop that pays a commission. Four of the nine knew it at the wedding, and those were the long ones.',
    quarrel:
      'A film has been made about the second marriage, and the actor has the wrong number of tails.',
    quirk: 'stops talking when a dog comes in',
    wears: 'a rust-red wrap jacket',
    scene: 'vermilion gates in the dusk',
  },
  {
    background: 'spirit',
    species: 'house spirit',
    years: 260,
    note: 'looks fifty, mostly beard or plaits',
    looks: 50,
    people: 'baltic',
    lives: 'in Riga, behind the printer of a shared office on the third floor',
    card: 'a house spirit whose farmhouse became a co-working space',
    story:
      'For two hundred years {name} looked after a stove, a cow and a family in that order. Then came beanbags, and {she} {has} adopted a start-up of four that never goes home.',
    quarrel:
      "They leave out oat milk, and it's the thought that counts, {name} says, through {her} teeth.",
    quirk: 'tidies what you will need tomorrow into plain sight',
    wears: 'a thick grey sweater and felt slippers',
    scene: 'an old tiled stove between desks',
  },
  {
    background: 'immortal',
    species: 'alchemist',
    years: 590,
    note: 'looks sixty, and the hands look less',
    looks: 60,
    people: 'slavic',
    lives: 'in Prague, in the cellar of what is now a bank',
    card: "an alchemist from Prague who found eternal life and can't find the receipt",
    story:
      'It was in the ninth bottle from the left, and {name} drank it because {she} had a cold. Gold never worked, so {she has} had to hold a job since 1452.',
    quarrel: 'The bank upstairs would like to know what exactly has been smoking since Easter.',
    quirk: 'tastes things that are labelled clearly',
    wears: 'a singed brown velvet jacket',
    scene: 'a shelf of bottles, the ninth missing',
  },
  {
    background: 'spirit',
    species: 'sea spirit',
    years: 1500,
    note: 'looks thirty-five, smells of rain',
    looks: 35,
    people: 'british',
    lives: 'off Orkney from May to September, and in a bathtub in Stromness for the rest',
    card: 'a selkie who lent somebody {her} skin in 1974 and would like it back',
    story:
      'It was a loan for a fancy-dress party, and the man emigrated to Winnipeg. {name} has a library card, a kayak and a growing file of letters to Canada.',
    quarrel: 'His granddaughter has written that it is in a museum, labelled "coat".',
    quirk: 'floats on {her} back during difficult calls',
    wears: 'a dark wet-looking turtleneck',
    scene: 'grey water and round stones',
  },
  {
    background: 'immortal',
    species: 'minor demon',
    years: 6000,
    note: 'looks like a good forty-five',
    looks: 45,
    people: 'french',
    lives: 'in Brussels, near the institutions, which felt familiar',
    card: 'a demon who read the small print, resigned and now advises tenants',
    story:
      'For six thousand years {name} drew up contracts for souls, with footnotes. One evening an old woman asked {them} to explain clause four, and {she} heard {herself} say "don\'t sign".',
    quarrel:
      'The former employer insists on the notice period, which is until the end of the world.',
    quirk: 'reads terms and conditions aloud in the voice of a lullaby',
    wears: 'a charcoal suit with slightly smoking cuffs',
    scene: 'endless shelves of red folders',
  },
  {
    background: 'robot',
    species: 'chess automaton',
    years: 204,
    note: 'oiled in April',
    looks: 40,
    people: 'american',
    lives: 'in Philadelphia, in the back room of a bar with a draughts table',
    card: 'a clockwork chess player who really was a machine, which nobody believed',
    story:
      'All of Europe looked for the small man inside. {name} beat a king, two generals and an archbishop, and has never been as insulted since as by their relief when a cupboard was opened and there were only wheels.',
    quarrel: 'A telephone can beat {them} now, and {name} has asked it to dinner.',
    quirk: 'ticks faster when lying',
    wears: 'a faded silk jacket with brass buttons',
    scene: 'a chessboard and brass gears',
  },
  {
    background: 'spirit',
    species: 'mountain spirit',
    years: 90000,
    note: 'looks seventy, solidly',
    looks: 70,
    people: 'french',
    lives: 'above Chamonix, and {comes} down for the cinema',
    card: "a mountain's spirit who has been climbed a lot and would have liked to be asked",
    story:
      'The first two got up in 1786 and planted a stick in something that {name} considers {her} ear. {She has} been fond of the second one ever since, because he said sorry to the snow.',
    quarrel: 'Somebody has carried up a piano, for a photograph, and left it.',
    quirk: 'takes a century over a grudge and a minute over a joke',
    wears: 'a white wool cloak with moss on the hem',
    scene: 'a summit above the clouds',
  },
  {
    background: 'ghost',
    species: 'theatre ghost',
    years: 34,
    note: 'has been for a hundred and ten seasons',
    looks: 34,
    people: 'andean',
    lives: 'in Buenos Aires, in box five of an opera house, and {pays} in applause',
    card: 'an opera house ghost from Buenos Aires who claps first, so that others dare to',
    story:
      '{name} was an understudy for six years, and on the evening of the big chance a sandbag fell. {She has} learned every part there is since then, in case somebody has a cold.',
    quarrel:
      'A ghost-hunting channel has booked the box for a night, and {name} has been preparing a programme.',
    quirk: 'bows when startled',
    wears: 'a dusty midnight blue cape',
    scene: 'an empty gilded auditorium',
  },
  {
    background: 'immortal',
    species: 'muse',
    years: 2800,
    note: 'looks however old you were when you gave up painting',
    looks: 35,
    people: 'greek',
    lives: 'in Athens, over a photocopying shop',
    card: 'the tenth muse, responsible for everything that the other nine found boring',
    story:
      'The sisters took tragedy, dance and the stars, and {name} got road signs, recipes and letters to the landlord. The first "Beware of the dog", in Pompeii, was {hers}.',
    quarrel: 'The eldest has started to call recipes "a form of epic", now that they sell.',
    quirk: 'hands you a pen before you know what for',
    wears: 'a white linen tunic with toner stains',
    scene: 'a wall of old street signs',
  },
];
