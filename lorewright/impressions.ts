import { cells, lines, tagged, tagsIn } from './tables';

/**
 * A feature that a line mentions. The line names it after "|", and fits only people who have it.
 */
export type Trait =
  | 'small'
  | 'tall'
  | 'lean'
  | 'broad'
  /** Old enough for a few wrinkles. */
  | 'lined'
  /** Neither grey nor dyed. */
  | 'own hair'
  | 'fair skin'
  | 'pale eyes'
  | 'glasses'
  /** Human ears, not a fox's. */
  | 'ears'
  /** A chin without a beard. */
  | 'chin';

/** First impressions. */
export const IMPRESSIONS = {
  light: tagged<Trait>(`
looks like somebody who has just put down something heavy and is proud of it
seems to be standing in better weather than everybody else
has a face that strangers ask for the way, and gives it wrongly
looks half asleep until something interesting is said
has the posture of a question mark and the eyes of an exclamation
could be in an old photograph, at the edge, laughing
looks as if {she} had dressed in the dark and been lucky
takes up little space and most of the attention | small
has laughter lines on one side only | lined
always seems to have come straight from the sea
has the hands of somebody twice that size | small
seems to be listening to music that nobody else hears
looks tidy down to the knees
has a walk that people recognise from behind
looks like the friend in a film who was right all along
seems tall when angry, and only then | small
has the calm face of a very good liar, which {she isn't}
looks like trouble that has had a good breakfast
has a way of leaning that turns any wall into a bar
is always a little windblown, also in cellars
looks at people as though they had just said something clever
has a grin that arrives before the rest
looks as if there were a ladder just out of the picture
seems to be on the point of remembering your name, and does
could sell you your own shoes
has the air of a retired pirate or a new teacher
looks rumpled, like a letter that was worth keeping
is all elbows and good intentions | lean
has the kind of face that babies stare at on trains
looks expensive in cheap things
gives the impression of having a sandwich somewhere
has the stillness of a heron, and the feet | lean
looks like a person in the middle of a good story
blushes from the ears inwards | ears, fair skin
is built like a door and knocks on them gently | broad
has to duck for lamps and greets them | tall
seems to be smiling even from behind
looks like a portrait of somebody's brave ancestor, with a cold
has eyebrows that vote separately
looks younger when talking and older when counting | lined
has a face like an open window in a narrow street
seems to have been drawn with a softer pencil
looks like the last person to leave a party, carrying chairs
has the bearing of a captain and the socks of a cabin boy
looks ready to be photographed for a passport or a protest
has cheeks that give everything away
seems permanently about to take off a jacket
looks like someone whom cats choose
`),
  plain: tagged<Trait>(`
looks stern from ten metres and hopeful from two
wears tiredness like a good coat
stands as if the floor might move, from experience
has a still face in which the eyes do the talking
stands very straight, and makes room for others
looks at people for a moment before speaking
moves quietly and is noticed late
has a serious mouth and kind eyes
looks as though {she} had come a long way today
has strong hands and careful movements
seems to be listening, also when nobody speaks
looks as if {she} had been out in the wind
has a face that one remembers
always stands near the door
looks like a portrait from another century
has deep lines and a mild look | lined
fills a doorway and is sorry about it | broad
is small and very upright | small
is tall, and bends down to listen | tall
holds {her} hands still when {she speaks}
looks tired in the morning and young in the evening | lined
has a smile that takes its time
`),
};

/**
 * Distinguishing marks: what a picture can show (may be empty), the rest of the description, and
 * the features that it needs.
 */
export const MARKS = cells(`
a scar through the left eyebrow | from a swing
one dimple | | chin
a chipped front tooth | that whistles on the letter S
a crooked nose | that was broken twice by the same door
a tiny tattoo of a comma behind one ear | | ears
ears that stick out | and are not to be discussed | ears
a birthmark on the neck | in the shape of a thumb
a white streak in the hair | since the age of twelve | own hair
a gap between the front teeth
very long eyelashes | that get into the glasses | glasses
a mole in the middle of the chin | | chin
a sunburnt nose | and a pale forehead, from a cap | fair skin
grey temples | and not one other grey hair | own hair, lined
a small dent in the forehead | from a kite
one unruly eyebrow | that won't lie down
a scar on the chin | from a first kiss | chin
a deep line beside the mouth | in the shape of a bracket | lined
one drooping eyelid | that looks like a wink
a stitched scar on one cheek | that was done by a vet
a bump on the nose | that all the cousins have
a long neck | and a habit of using it | lean
one gold tooth | that catches the light
a brown speck in one eye | | pale eyes
a plaster on the nose | at most times of the year
strong shoulders | from carrying other people's furniture | broad
a small silver ring in one ear | that closed and was argued open again | ears
high cheekbones | that a sculptor once asked for
| hands that are always warm
| a burn on one wrist in the shape of Portugal
| a missing fingertip with five versions of how
| a hoarse laugh that turns heads
| a slight limp in the rain
| a tattoo on one arm in somebody else's handwriting
| a bite mark from a goose
| two different shoelaces at all times
`).map(([shown = '', rest = '', tags]) => ({
  shown,
  text: `${shown} ${rest}`.trim(),
  tags: tagsIn<Trait>(tags),
}));

/** Things that people always carry. */
export const BELONGINGS = lines(`
a key that fits nothing
a whistle on a string
a watch set to a sister's time zone
a pencil that has been borrowed back
three rubber bands round one wrist
a ring made from a spoon
a folding knife with only the corkscrew left
a tram ticket from 1988
a tin of mints older than the jacket
a very large handkerchief
a thimble on a chain
a badge from a club that threw {them} out
a coin for difficult decisions
an earring whose twin is in the sea
a notebook with a bite taken out
a scarf that has been to more countries
a torch the size of a finger
a button from a uniform
a friendship bracelet in its eighth year
a tape measure
a lucky bottle cap
a compass that points to the left
a hair clip shaped like a prawn
a packet of seeds
a silver tooth on a string, not {hers}
a small screwdriver
a dice with two sixes
an old library card
a lighter, though {she} never {smokes}
a stone from a roof in a storm
a plastic dinosaur for emergencies
a wooden comb
a spare pair of socks
a ribbon from a third place
a ferry timetable
a photograph of a dog
an opera ticket used as a bookmark
a signet ring won at cards
`);

export const HEIGHTS = tagged<Trait>(`
small | small
shorter than the voice | small
of middling height
of middling height
tall | tall
very tall | tall
`);
/** Builds, with the words for a picture. */
export const BUILDS = cells(`
wiry | a wiry build | lean
slight | a slight build | lean
long-limbed | a long thin build | lean
sturdy | a sturdy build | broad
broad-shouldered | broad shoulders | broad
solid as a gatepost | a solid build | broad
round and quick | a round face and a round body
soft around the edges | a soft plump build
of no particular build
`).map(([text = '', shown = '', tags]) => ({ text, shown, tags: tagsIn<Trait>(tags) }));
export const EYES = ['brown', 'dark brown', 'hazel', 'amber'] as const;
export const FAIR_EYES = ['blue', 'grey', 'green', 'hazel', 'brown'] as const;
