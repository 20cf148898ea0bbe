/*
 * Supplies invented characters, each built round a job, drawn largely from health, teaching and
 * looking after people. Nothing is computed here: loading the module builds one array, and
 * importers read it. The longer texts carry tokens in braces, such as {name}, inside ordinary
 * quoted strings rather than template literals, so the tokens reach the importer as literal
 * characters and stay visible until something replaces them. The import is type-only and vanishes
 * on compilation, so this data needs no other module at run time.
 */
import type { Work } from './work';

/**
 * Tokens stand for the character alone; a plain he or his means somebody else, as with the surgeon
 * who gave {them} his old textbooks. {her} is the possessive and {them} the object form, so
 * swapping them breaks the grammar. {She} opens a sentence and {she} stands inside one. Each age
 * pair runs from lower to higher and has to fit the story: the counsellor had divorced a second
 * time by forty, so the range starts at 44, and the porter, at least 29, is in the ninth year of a
 * summer job and so began at about 20 or later.
 */
export const care: Work[] = [
  {
    card: 'a night nurse who knows what people regret at four in the morning',
    age: [24, 64],
    story:
      '{name} took the night shifts for the money and kept them for the talk. A retired judge once dictated an apology to his brother, and {she} drove it there after work.',
    quarrel: 'The day shift eats the biscuits and puts the empty tin back.',
    quirk: 'tells the time by which machine is beeping',
    wears: 'pale blue scrubs under a grey cardigan',
    scene: 'a dim corridor with one lamp',
  },
  {
    card: 'a driving instructor who passed at the sixth try and says so',
    age: [27, 70],
    story:
      '{name} failed five driving tests, four of them with the same examiner. They have coffee on Fridays now, and neither of them ever mentions the roundabout.',
    quarrel:
      'One pupil is sixty-eight and on lesson ninety, and both have stopped pretending that it is about the car.',
    quirk: 'brakes with the right foot in every passenger seat',
    wears: 'a tan jacket',
    scene: 'the inside of a small car in the rain',
  },
  {
    card: 'a midwife with two taxis and one cinema to {her} name',
    age: [27, 66],
    story:
      "Of all the births in {name}'s notebook, two took place in taxis and one in the ninth row of a cinema. The film went on, by popular demand.",
    quarrel:
      'One of the taxi babies is called after the driver, who brings it up whenever {name} needs a lift.',
    quirk: 'falls asleep anywhere flat within nine seconds',
    wears: 'a teal tunic with a watch pinned to it',
    scene: 'a packed leather bag beside a door',
  },
  {
    card: "a school cook at war with the district's menu",
    age: [28, 68],
    story:
      '{name} cooked on cruise ships until a captain sent back the soup. Four hundred children have better manners, and a dozen of them can make a sauce from nothing.',
    quarrel:
      'The district sends a meal plan each month, which {name} files under fiction and cooks around.',
    quirk: 'feeds whoever stands still',
    wears: 'a white apron over a yellow tee',
    scene: 'steam over enormous pots',
  },
  {
    card: 'a speech therapist who stammers and wins arguments anyway',
    age: [25, 64],
    story:
      'At school they advised {name} to look for a quiet job. {She} picked the noisiest one {she} could find, after auctioneer.',
    quarrel:
      'An app promises fluent children in thirty days, so its makers get a long letter from {name} each month, by post, to teach them waiting.',
    quirk: 'sits out any silence without helping, also in lifts',
    wears: 'a rust-coloured jumper',
    scene: 'a wall of picture cards',
  },
  {
    card: 'a hospital porter who keeps the records of the bed races',
    age: [29, 62],
    story:
      '{name} began here to pay for a drum kit, for one summer. The drum kit has been sold, and the summer is in its ninth year.',
    quarrel:
      'The new lifts are slower than the old ones, and {name} has four months of stopwatch readings that nobody wants to see.',
    quirk: 'steers supermarket trolleys with two fingers and overtakes on the inside',
    wears: 'a dark green polo shirt',
    scene: 'a long hospital corridor with shining floor',
  },
  {
    card: 'a prison librarian with a waiting list for Jane Austen',
    age: [28, 70],
    story:
      '{name} came in to mend a shelf, and a man asked {them} what happens after the last page of "Emma". {She} had to go home and read it first.',
    quarrel:
      'Somebody tears the last chapter out of every crime novel, and {name} has begun to suspect the chaplain.',
    quirk: "puts strangers' books back in order, in shops and at parties",
    wears: 'a plum waistcoat with a bunch of keys',
    scene: 'full shelves under a barred window',
  },
  {
    card: 'an optician who keeps the first leaf {she} ever saw',
    age: [26, 68],
    story:
      'Until the age of nine {name} thought that trees were green clouds on sticks. Then a school nurse noticed, and a leaf from that first afternoon with glasses is still in {her} wallet.',
    quarrel:
      'A taxi driver recites the letter chart from memory every year, so {name} has had one printed in Greek for him.',
    quirk: "takes other people's glasses off their noses to clean them",
    wears: 'round glasses and a red waistcoat over a white shirt',
    scene: 'rows of spectacle frames',
  },
  {
    card: 'a swimming teacher for people over seventy',
    age: [21, 62],
    story:
      'At ten {name} was pulled out of a lake by a woman in a fur coat, who then walked off dripping. {She} learned to swim that winter and still {looks} for the coat.',
    quarrel:
      "A triathlon club wants the nine o'clock lane, and the over-seventies have offered to race them for it.",
    quirk: 'counts lengths on the way to the fridge',
    wears: 'a blue hooded sweatshirt with a whistle',
    scene: 'an old tiled swimming pool',
  },
  {
    card: 'a sign language interpreter who is banned from two poker tables',
    age: [23, 60],
    story:
      '{name} grew up as the ears of the family and was arguing with plumbers at the age of six. Rock concerts pay better, and nobody there asks {them} to soften it.',
    quarrel:
      'One minister speaks faster whenever {name} is on duty, and {name} has started to sign his jokes with a small pause for pity.',
    quirk: 'finishes sentences with both hands full, using {her} eyebrows',
    wears: 'a plain black shirt',
    scene: 'stage lights seen from the side',
  },
  {
    card: 'an emergency dispatcher whose voice half the town would know in the dark',
    age: [25, 62],
    story:
      '{name} has never seen the face of anybody {she} helped. One of them recognised the voice in a bakery queue and cried all over the rolls.',
    quarrel:
      'New software wants to answer every call for the first ten seconds, and {name} has made the director hold his breath for ten seconds.',
    quirk: 'says "stay on the line" to friends who are only going to the fridge',
    wears: 'a navy jumper and a headset',
    scene: 'a dark room with glowing maps',
  },
  {
    card: 'a funeral speaker who collects the jokes that the dead used to tell',
    age: [31, 78],
    story:
      "At {her} grandfather's funeral the speaker got his name wrong, twice. {name} stood up, took the microphone and told the one about the horse, and has had bookings ever since.",
    quarrel:
      'A rival gets through three funerals a day with one speech, and {name} has begun to sit in the last row and cough.',
    quirk: 'writes down what people laughed at, with the date',
    wears: 'a soft black coat with a yellow flower',
    scene: 'a chapel door open to a garden',
  },
  {
    card: 'a horse dentist with the forearms of a rower',
    age: [26, 66],
    story:
      '{name} went to a stable to write about it for a student paper and ended up with an arm in a horse. The article never appeared, but the horse sends its foals.',
    quarrel:
      "A showjumper's owner wants his stallion's teeth whitened, and {name} has quoted him a price with six noughts.",
    quirk: 'looks everybody in the mouth first',
    wears: 'an olive waxed jacket',
    scene: 'a horse looking over a stable door',
  },
  {
    card: 'a pharmacist who can read any handwriting except {her} own',
    age: [28, 70],
    story:
      '{name} took over the pharmacy for two weeks while the owner went to a wedding in Cyprus. He sends a card from there every Christmas.',
    quarrel:
      'The doctor two doors down prescribes by drawing arrows, and {name} sends the patients back with a colouring pencil.',
    quirk: 'asks for second opinions on soup',
    wears: 'a white coat over a flowered shirt',
    scene: 'old wooden pharmacy drawers',
  },
  {
    card: 'a nursery teacher who settles harder cases than most judges',
    age: [21, 60],
    story:
      '{name} studied law for two years and left over a case about a fence. Now it is twenty-two clients before lunch, all of whom want the red bucket.',
    quarrel:
      "The parents' council would like less mud, and {name} has invited the parents' council to come and stand in it.",
    quirk: 'announces transitions: in five minutes we put on our shoes',
    wears: 'a yellow jumper with a stain in the shape of a duck',
    scene: 'tiny coats on tiny hooks',
  },
  {
    card: 'a physiotherapist to one ballet company and one ageing goalkeeper',
    near: 'grand',
    age: [27, 58],
    story:
      '{name} danced until a hip said no, at twenty-two, in the middle of "Giselle". {She} asked the surgeon so many questions that he gave {them} his old textbooks.',
    quarrel:
      "The goalkeeper tells the press that it's yoga, and owes {name} at least one interview.",
    quirk: 'corrects the posture of statues',
    wears: 'a charcoal wrap top',
    scene: 'a mirrored hall with a barre',
  },
  {
    card: 'a hairdresser in a care home who does gossip first and hair second',
    age: [29, 70],
    story:
      "{name} had a fashionable salon with a waiting list and a bad stomach. One afternoon at {her} aunt's care home cured both, and the scissors stayed there.",
    quarrel:
      'Two residents both want to look like the same film star at the same dance, and {name} has promised it to each.',
    quirk: 'asks about last week before hello',
    wears: 'a pink shirt with combs in the pocket',
    scene: 'a row of old hood dryers',
  },
  {
    card: 'a marriage counsellor, twice divorced from the same person',
    age: [44, 76],
    story:
      '{name} married at twenty-four, divorced at thirty, and did both again with the same person by forty. They get on splendidly now and share a dog and a lawyer.',
    quarrel:
      'The dog has begun to prefer the other flat, and {name} has suggested to it that they talk.',
    quirk: 'moves the box of tissues a little closer when somebody says "fine"',
    wears: 'a bottle-green turtleneck',
    scene: 'two armchairs turned towards each other',
  },
];
