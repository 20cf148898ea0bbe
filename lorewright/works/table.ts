/*
 * Holds a pool of food and drink trades as plain data, with no logic of its own. The import is
 * type-only, so it vanishes at run time, and loading this module runs nothing but the array
 * literal. Each entry pairs fixed facts, such as an age range and in some cases a kind of town,
 * with short texts about one person in that trade. Several texts carry slots in braces, which stay
 * literal here because these are ordinary strings; according to the `Work` type, `fillTemplate` is
 * what fills them. Importers share this one array, so a change made to it at run time would reach
 * them all.
 */
import type { Work } from './work';

/**
 * The annotation makes the compiler check `near` against `Region` and keep `age` a pair; inferred
 * alone, [24, 72] would widen to number[]. An entry without `near` names no kind of town. In
 * braces go words about the person: {Her} opens a sentence, and a present-tense verb after {she}
 * has its own slot, as in "{she} {has} never been", because "they" would need "have". Verbs after
 * {name} stay plain. An unbraced "they" means other people, as in "they had given {them} something
 * to knead". `card`, `quirk`, `wears` and `scene` are fragments without a full stop; `wears` and
 * `scene` hold no slots.
 */
export const table: Work[] = [
  {
    card: 'a noodle cook with eight seats and one rule: no phones in the soup',
    age: [24, 72],
    story:
      '{name} lost an office job on a Tuesday and ate at the same counter until Friday. On Saturday the old cook put an apron over {her} jacket and went to see his sister.',
    quarrel: "A critic gave it five stars, and the regulars haven't forgiven him for the queue.",
    quirk: 'slurps at exactly the volume that is polite',
    wears: 'a dark blue headband and a white cotton jacket',
    scene: 'steam, a counter and eight stools',
  },
  {
    card: 'a baker who has seen every sunrise since 2011 and rates them',
    age: [35, 70],
    story:
      "{name} couldn't sleep after {her} father's death and asked the baker downstairs whether {she} could sit in the warm. By the second week they had given {them} something to knead.",
    quarrel:
      'The supermarket opposite warms up dough from Poland and blows the smell across the street.',
    quirk: 'pokes things to see whether they come back up',
    wears: 'a flour-dusted white tee',
    scene: 'a glowing oven in a dark bakery',
  },
  {
    card: 'an ice-cream maker who turned a break-up into a flavour',
    age: [22, 62],
    story:
      "It is burnt caramel with far too much salt, and it outsells vanilla. The person it's about comes in with the children and always takes two scoops.",
    quarrel:
      'Tourists ask for blue, and {name} asks them what blue tastes of, and the queue gets longer.',
    quirk: 'sums up people in a flavour and keeps it to {herself} until the third meeting',
    wears: 'a pistachio-green apron',
    scene: 'a row of steel tubs',
  },
  {
    card: 'a cheese maker who plays the radio to the young ones',
    near: 'hills',
    age: [27, 74],
    story:
      "Shelf two once stood next to a radio that nobody could reach to turn off, and shelf two won a prize. {name} doesn't believe in it and hasn't touched the dial.",
    quarrel: 'The station has changed from jazz to phone-ins, and the spring cheese is bitter.',
    quirk: 'taps loaves, melons and doors and nods',
    wears: 'a blue rubber apron over a grey sweater',
    scene: 'round cheeses on wooden shelves',
  },
  {
    card: "a coffee taster who hasn't slept properly since the Colombia job",
    age: [26, 58],
    story:
      '{name} said at a job interview that the coffee tasted of wet cardboard and plums, and the interview was for accounts. They moved {them} to the third floor, where it was a compliment.',
    quarrel:
      'A colleague finds "notes of bergamot" in everything, and {name} has served him hot water.',
    quirk: 'spits politely into plants',
    wears: 'a brown turtleneck and a spoon on a chain',
    scene: 'forty white cups in rows',
  },
  {
    card: 'a hot sauce brewer with a waiver and a very calm grandmother',
    age: [21, 60],
    story:
      "The recipe is the grandmother's mild one. {name} sold it at a market in unlabelled bottles, and a rugby team had to sit down.",
    quarrel:
      "A firm has offered a lot of money for the name, which is the grandmother's, and she wants to know what they would do with her.",
    quirk: 'warns people a moment too late',
    wears: 'a scarlet tee and gloves',
    scene: 'strings of drying chillies',
  },
  {
    card: 'a fishmonger who reads the cards, but only for regulars',
    near: 'sea',
    age: [28, 76],
    story:
      "{name} learned the fish from one aunt and the cards from the other, who don't speak. Both aunts buy on Fridays, ten minutes apart.",
    quarrel:
      'A restaurant sends back any fish that looks at it, and {name} has sent one with sunglasses.',
    quirk: 'slaps paper, tables and backs with the same wet hand',
    wears: 'a rubber apron over a navy striped shirt',
    scene: 'fish on ice under a bare bulb',
  },
  {
    card: 'an airline meal cook who has never flown',
    near: 'big',
    age: [23, 62],
    story:
      "People taste a third less up there, so {name} seasons for a place that {she} {has} never been to. In the drawer there's a ticket to Lima that has been changed six times.",
    quarrel:
      'A pilot writes that the chicken deserves a better life, and {name} has written back that it had one.',
    quirk: 'folds napkins around cutlery while listening',
    wears: "a white cook's jacket and a blue hairnet",
    scene: 'hundreds of small trays',
  },
  {
    card: 'a wedding cake baker who gives them two years',
    age: [52, 76],
    story:
      'After three hundred tastings {name} can tell by who gets the last forkful. The bets are with the florist, for a bottle, and nobody has ever been told.',
    quarrel:
      'A couple that {she} gave six months has ordered for their silver wedding, and the florist has framed the order.',
    quirk: "gives {her} corner piece to the person who didn't ask",
    wears: 'a lavender apron with icing on it',
    scene: 'a five-tiered cake with one tier missing',
  },
  {
    card: "a theatre barman's successor who has seen the second act of nothing",
    near: 'big',
    age: [30, 66],
    story:
      '{name} has poured the interval drinks for nine seasons and makes up the endings while {she} {washes} up. Two of them were better, according to the author, who was hiding there.',
    quarrel: 'The new play has no interval, and {name} has taken it as a review.',
    quirk: 'has six glasses ready before anybody has decided',
    wears: 'a black waistcoat and white shirt',
    scene: 'red velvet and a row of glasses',
  },
  {
    card: 'a pickler of things that ask for trouble',
    age: [23, 74],
    story:
      "It began with a neighbour's four hundred unripe tomatoes and an argument about waste. Since then {name} has pickled watermelon, walnuts, a rose, and one entry fee.",
    quarrel: 'The landlord says that the cellar lives, and has asked whether it could pay rent.',
    quirk: 'opens jars for strangers in supermarkets',
    wears: 'a beetroot-stained linen shirt',
    scene: 'shelves of glowing jars',
  },
  {
    card: 'a sommelier who lost {her} sense of smell and told nobody for a year',
    near: 'grand',
    age: [30, 66],
    story:
      '{name} went by the colour, the weather in the papers and the faces of the guests, and won waiter of the year with it. The nose came back one morning, with toast.',
    quarrel:
      'A guest still asks for "the brave one" from that year, and {name} has no idea which it was.',
    quirk: 'lifts every glass to the light, also milk',
    wears: 'a dark wine-red waistcoat',
    scene: 'a cellar arch with one candle',
  },
  {
    card: "a butcher's child who runs the vegetarian place next door",
    age: [29, 62],
    story:
      'There\'s a hatch between the two kitchens, and father and child have passed salt, plates and remarks through it for eight years. The father has eaten at table four every Sunday, "to check".',
    quarrel:
      "The father has put a lentil sausage in his own window, without asking, and it's good.",
    quirk: 'asks what you would like if nobody were looking',
    wears: "a green butcher's apron",
    scene: 'a hatch in a tiled wall',
  },
  {
    card: 'a dumpling folder who holds a record and denies it',
    age: [19, 80],
    story:
      '{name} folds twenty-six a minute, which was measured at a wedding by a man from television. {Her} great-aunt did thirty, in the dark, and that is the record in this family.',
    quarrel:
      'A machine in the next street folds nine hundred, and {name} went to see it and brought it a stool.',
    quirk: 'pleats napkins, tickets and once a cheque',
    wears: 'a floral apron over a pale blue shirt',
    scene: 'bamboo steamers stacked to the ceiling',
  },
  {
    card: 'a food truck owner who never parks in the same place and always finds you',
    near: 'big',
    age: [22, 52],
    story:
      'The first week {name} sold twelve portions, ten of them to the man who had sold {them} the truck. In the second it broke down outside a maternity ward, at midnight, and everything changed.',
    quarrel: 'The council has given {them} a permanent pitch by the crematorium, with a view.',
    quirk: 'leans on the window sill in every conversation',
    wears: 'a turquoise tee and a cap worn backwards',
    scene: 'the lit hatch of a food truck at night',
  },
  {
    card: 'a restaurant critic who is only recognised by dishwashers',
    near: 'big',
    age: [31, 74],
    story:
      '{name} washed up in fourteen kitchens before writing about any, and still goes out by the back door. That is where they tell you what was in the pie.',
    quarrel: "A cook who got one star has named a dish after {them}; it's tongue.",
    quirk: 'swaps plates halfway through without asking',
    wears: 'a plain beige coat',
    scene: 'a back door with a moth-eaten lamp',
  },
  {
    card: "a tea smuggler's great-grandchild with a perfectly legal tea shop",
    age: [25, 78],
    story:
      'The secret cellar is still there, and {name} keeps the good biscuits in it. A customs officer of the third generation comes on Saturdays and gets the family price.',
    quarrel:
      'The officer has been wondering aloud how a perfectly legal shop got hold of that oolong.',
    quirk: 'pours yours first and then waits for your face',
    wears: 'a green silk scarf and a black jumper',
    scene: 'tins to the ceiling and a trapdoor',
  },
  {
    card: 'a chocolate maker who was thrown out of pharmacy school for the same skills',
    age: [24, 64],
    story:
      '{name} coated the bitter pills for a whole ward in dark chocolate, and recoveries went up and the stock went down. The ward sister signed the lease on the shop.',
    quarrel:
      'The pharmacy school has invited {them} to give a talk, and {name} will bring samples and a grievance.',
    quirk: 'breaks everything exactly in half, and gives away the bigger one',
    wears: 'a chestnut-brown apron over a white tee',
    scene: 'a marble slab shining with chocolate',
  },
];
