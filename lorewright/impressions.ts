import { lines } from './tables';

/** What one sees first. */
export const IMPRESSIONS = lines(`
looks like somebody who has just put down something heavy and is proud of it
seems to be standing in better weather than everybody else
has a face that strangers ask for the way, and gives it wrongly
looks half asleep until something interesting is said
has the posture of a question mark and the eyes of an exclamation
could be in an old photograph, at the edge, laughing
looks as if {she} had dressed in the dark and been lucky
takes up little space and most of the attention
has laughter lines on one side only
looks stern from ten metres and hopeful from two
always seems to have come straight from the sea
has the hands of somebody twice that size
seems to be listening to music that nobody else hears
looks tidy down to the knees
has a walk that people recognise from behind
looks like the friend in a film who was right all along
seems taller when angry and is rarely tall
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
is all elbows and good intentions
has the kind of face that babies stare at on trains
looks expensive in cheap things
gives the impression of having a sandwich somewhere
has the stillness of a heron, and the feet
looks like a person in the middle of a good story
blushes from the ears inwards
is built like a door and knocks on them gently
seems to be smiling even from behind
looks like a portrait of somebody's brave ancestor, with a cold
has eyebrows that vote separately
looks younger when talking and older when counting
has a face like an open window in a narrow street
wears tiredness like a good coat
seems to have been drawn with a softer pencil
looks like the last person to leave a party, carrying chairs
has the bearing of a captain and the socks of a cabin boy
looks ready to be photographed for a passport or a protest
has cheeks that give everything away
seems permanently about to take off a jacket
looks like someone whom cats choose
stands as if the floor might move, from experience
`);

/** What one would tell the police. */
export const FEATURES = lines(`
a scar through the left eyebrow from a swing
a burn on one wrist in the shape of Portugal
one dimple
a chipped front tooth that whistles on the letter S
freckles on the eyelids
a nose that was broken twice by the same door
ink on the middle finger
a small tattoo of a comma behind one ear
ears that stick out and are not to be discussed
a birthmark like a thumbprint on the neck
two different shoelaces at all times
a missing fingertip with five versions of how
a white streak over the forehead since the age of twelve
a gap between the front teeth
very long eyelashes that get into the glasses
a crooked little finger from volleyball
a mole exactly in the middle of the chin
sunburn in the shape of a cap
a tan line from a watch that was sold
a tattoo of a kettle on the forearm
bitten nails on one hand only
knuckles that crack before good news
a dent in the forehead from a kite
a plaster somewhere
a hoarse laugh that turns heads
strong shoulders from carrying other people's furniture
a bump on the nose that all the cousins have
paint under one thumbnail since spring
a tattoo of a number that nobody may ring
grey at the temples and nowhere else
a bite mark from a goose
hands that are always warm
one eyebrow that won't lie down
a scar on the chin from a first kiss
a tattoo of a small unfinished bridge
a slight limp in the rain
red ears after telling a lie
calluses on four fingers
a pierced ear that closed and was argued open again
a wrinkle in the shape of a bracket beside the mouth
a lazy left eyelid that looks like a wink
stitches that were done by a vet
a pale line where a ring used to be
a long neck and a habit of using it
a tattoo of somebody else's handwriting
bruised shins in all seasons
a tooth that catches the light
perfect teeth and an explanation for them
a speck of brown in one eye
a big laugh in a small mouth
`);

/** What they always have on them. */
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
reading glasses held together by a paper clip
a dice with two sixes
an old library card
a lighter, though {she} never {smokes}
a stone from a roof in a storm
a plastic dinosaur for emergencies
a phone with a cracked corner
a wooden comb
a spare pair of socks
a ribbon from a third place
a ferry timetable
a photograph of a dog
an opera ticket used as a bookmark
a signet ring won at cards
`);

export const HEIGHTS = [
  'small',
  'shorter than the voice',
  'of middling height',
  'tall',
  'very tall',
];
export const BUILDS = [
  'wiry',
  'sturdy',
  'slight',
  'broad-shouldered',
  'round and quick',
  'long-limbed',
  'soft around the edges',
  'solid as a gatepost',
];
export const EYES = ['brown', 'dark brown', 'hazel', 'amber'] as const;
export const FAIR_EYES = ['blue', 'grey', 'green', 'hazel', 'brown'] as const;
