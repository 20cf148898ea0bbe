/*
 * Supplies eighteen characters drawn largely from transport, hauling, lifting and street work, as
 * plain data in one exported array. The parts of an entry lean on each other: the tulip under the
 * parking warden's wiper in quarrel is the one in the buttonhole in wears, and the lost trombone
 * of one story is back in its scene, so a change to one string can spoil another. The array is
 * built once when the module loads and every importer gets the same one. const protects the name
 * but not the contents, so sorting or removing entries in place would change the list for all of
 * them; copy it first.
 */
import type { Work } from './work';

/**
 * age holds the lower bound first, then the upper, and has to suit the story. The bus route
 * planner wrote at ten and was told about twelve years, which makes 22, below the lower bound of
 * 26; check such sums before lowering a bound. Read inclusively, 42 is the one age that fits all
 * eighteen entries, because the courier stops at 42 and the lock-keeper starts there. At 20 just
 * the ferry hand, the courier and the ski-lift attendant fit, and at 74 just the lock-keeper. Four
 * entries have no near, so code that reads it must cope with undefined.
 */
export const road: Work[] = [
  {
    card: 'a tram driver who sings the stops to the tune of the day',
    near: 'tram',
    age: [24, 62],
    story:
      'The loudspeaker of tram 2204 broke one December, and {name} sang the stops for a week. The loudspeaker has been repaired, but the passengers have put in a petition.',
    quarrel: 'One commuter files a complaint about every song and has never missed the tram.',
    quirk: 'waits at doors for other people as if there were a timetable',
    wears: 'a grey uniform jacket with a yellow scarf',
    scene: 'a tram window with evening lights',
  },
  {
    card: 'a ferry hand who proposes marriages, for others',
    near: 'sea',
    age: [20, 58],
    story:
      "A nervous man once gave {name} a ring to hold before asking his question, and then the wind turned. {name} caught the ring, and had to ask the question for him because he couldn't speak.",
    quarrel: 'The captain counts the proposals as delays and writes them into the log.',
    quirk: 'ties shoes, parcels and dogs with the same knot',
    wears: 'an orange windproof jacket',
    scene: 'a ferry rail and gulls',
  },
  {
    card: 'a bus route planner who rides the wrong bus on purpose',
    near: 'big',
    age: [26, 64],
    story:
      'At ten {name} wrote to the transport office that the 14 would be faster by way of the bakery. They changed the route, and wrote back that there might be a job in about twelve years.',
    quarrel:
      "A councillor wants a stop in front of his own house, and {name} keeps offering him one in front of his ex-wife's.",
    quirk: 'draws every route twice, the second time for people with heavy bags',
    wears: 'a checked shirt full of felt-tips',
    scene: 'an enormous map with coloured threads',
  },
  {
    card: 'a bicycle courier who has delivered a kidney and a wedding cake, not the same day',
    near: 'big',
    age: [20, 42],
    story:
      '{name} came second in a sprint that would have meant a contract with a team. The winner sells insurance now, and gets his post from {name}.',
    quarrel:
      'An app knows a shorter way to everywhere, mostly down stairs, and {name} has sent it a dent.',
    quirk: 'gives directions in minutes and swear words',
    wears: 'a red cycling jersey and a bag across the chest',
    scene: 'a steep street with parked cars',
  },
  {
    card: 'a crane operator with the best view and the longest way to the toilet',
    near: 'big',
    age: [24, 60],
    story:
      '{name} is afraid of ladders, which nobody asked about at the interview. The first climb took an hour; these days it takes six minutes, and one song.',
    quarrel:
      'From up there {she} can see who takes a nap behind the cement, and the whole site brings {them} cake.',
    quirk: 'waves at people on balconies and remembers their laundry',
    wears: 'a high-visibility orange jacket',
    scene: "a city seen from a crane's cabin",
  },
  {
    card: 'a tow-truck driver who listens better than most priests',
    age: [25, 68],
    story:
      'Everybody talks in a tow-truck, since they are cross, tired and not driving. {name} has heard two confessions of love and one of a burglary, and kept all three.',
    quarrel:
      'The same sports car breaks down each month outside the same restaurant, and {name} has begun to suspect that its owner is lonely.',
    quirk: 'names strange noises in cars after politicians',
    wears: 'a dark blue overall with reflective stripes',
    scene: 'amber lights on a wet road',
  },
  {
    card: 'an airport falconer with a hawk that hates Mondays',
    near: 'big',
    age: [25, 60],
    story:
      '{name} was let go from the ticket desk in the same week that a flock of starlings closed the runway. {She} went home, fetched the bird and {was} let back in by another door.',
    quarrel:
      "Management would like to try drones, so the hawk has brought the first one to the director's window.",
    quirk: 'looks up in the middle of sentences',
    wears: 'an olive vest and one long leather glove',
    scene: 'a runway at dawn',
  },
  {
    card: 'a keeper of lost property with an umbrella for every mood',
    near: 'big',
    age: [23, 70],
    story:
      '{name} went to ask about a lost trombone and stayed to help the next in the queue. The trombone has never turned up, while three other trombones have.',
    quarrel:
      'Somebody hands in one left glove each winter, always the same hand, and {name} has put up a shelf for them.',
    quirk: 'asks what else was in the bag',
    wears: 'a mustard cardigan with a brooch',
    scene: 'shelves of umbrellas and one trombone',
  },
  {
    card: 'a street sweeper who finished a degree in philosophy between two bins',
    near: 'big',
    age: [26, 66],
    story:
      '{name} listened to lectures on headphones from four until noon and took the exams in work boots. The professor asked where {she} had found the time, and {name} said on Mill Street, mostly.',
    quarrel:
      'The new leaf blowers move the question from one side of the road to the other, and {name} has told them so.',
    quirk: 'reads what people throw away and worries about the letter writers',
    wears: 'a bright orange vest over a turtleneck',
    scene: 'plane trees and an early street',
  },
  {
    card: 'a parking warden who writes apologies on the back',
    near: 'big',
    age: [24, 64],
    story:
      "{name} once gave a ticket to {her} own grandmother, who paid it and didn't cook for a month. The handwriting on the back of each ticket dates from then.",
    quarrel:
      'A florist parks on the pavement every morning and leaves one tulip under the wiper, as a bribe or as a joke, and {name} has eleven vases.',
    quirk: 'knows the birthdays that people use in their number plates',
    wears: 'a navy uniform with a tulip in the buttonhole',
    scene: 'a row of double-parked cars',
  },
  {
    card: 'a removal worker who can tell from the boxes how long it will last',
    age: [21, 55],
    story:
      "On {name}'s first day a couple separated on the stairs, with the sofa between them. {She} held {her} end until they had finished and {has} been in favour of ground floors ever since.",
    quarrel: 'A colleague writes "fragile" on everything, so that now nothing is.',
    quirk: "weighs people's books by looking at them",
    wears: 'a grey tee and a lifting belt',
    scene: 'a van full of cartons and one palm tree',
  },
  {
    card: 'a lorry driver who reads Russian novels at the border',
    near: 'canal',
    age: [28, 66],
    story:
      'The customs queue of 2016 lasted three days, and the only book in any cab was the second half of "Anna Karenina". {name} has read the first half since, and thinks it unnecessary.',
    quarrel: 'A reading circle on channel 9 has split over whether audiobooks count.',
    quirk: 'measures distances in chapters',
    wears: 'a quilted vest over a flannel shirt',
    scene: 'a lorry cab with a paperback on the dashboard',
  },
  {
    card: 'a lock-keeper who has raised four geese and one teenager',
    near: 'canal',
    age: [42, 74],
    story:
      'The teenager was a niece who came for a weekend with a suitcase for a year. {name} showed her how to open a gate with her back, and she runs a bigger lock now, further down.',
    quarrel:
      "The rental boats arrive with captains of half an hour's experience, and the geese handle the worst of them.",
    quirk: 'lets every visitor in slowly, one door at a time',
    wears: 'a dark green jumper with patched elbows',
    scene: 'black lock gates and a goose',
  },
  {
    card: "a ski-lift attendant who can't ski and has forty thousand friends a year",
    near: 'ski',
    age: [20, 60],
    story:
      '{name} came for a season after leaving a bank, wearing the shoes from the bank. {She} {has} said "mind the seat" in nineteen languages since, and been kissed in two.',
    quarrel:
      'The instructors have hidden a pair of skis in the cabin every birthday, and every birthday there is one more bench outside.',
    quirk: 'holds chairs for people at table, by reflex',
    wears: 'a fat red down jacket',
    scene: 'empty chairs going up into fog',
  },
  {
    card: 'a snowplough driver who paints in the off-season',
    near: 'cold',
    age: [27, 66],
    story:
      "{name} studied painting in a warm city and couldn't finish a single picture there. The first night behind a plough, alone with one colour, settled it.",
    quarrel: 'A gallery wants to show the white pictures and has hung two of them upside down.',
    quirk: 'has nine words for grey and uses all of them on trousers',
    wears: 'a thick grey sweater with paint on one sleeve',
    scene: 'a road between high banks of snow',
  },
  {
    card: 'an ice-cream van driver with a licence for heavy lorries and a plan',
    age: [21, 58],
    story:
      "{name} bought the van at a police auction, and the freezer still had evidence tape on it. The tune can't be changed, so {she} {has} learned to hate it in harmony.",
    quarrel: 'A second van has appeared by the playground with the same tune, a semitone higher.',
    quirk: 'asks people what they were like at seven',
    wears: 'a striped apron over a white tee',
    scene: 'the hatch of an ice-cream van',
  },
  {
    card: 'a piano mover who plays each one for a minute before it goes',
    age: [27, 58],
    story:
      '{name} stopped lessons at thirteen, when the family had to sell the piano. Years later {she} carried that same piano up five floors, and knew it by the tooth marks.',
    quarrel:
      'The owners on the fifth floor never play it, and {name} has left a card with the number of a good teacher.',
    quirk: 'tests banisters by leaning on them like a detective',
    wears: 'a dark vest top and thick gloves',
    scene: 'a piano wrapped in blankets on a staircase',
  },
  {
    card: 'a night-bus driver who leaves crosswords for the morning shift',
    near: 'big',
    age: [35, 66],
    story:
      '{name} used to teach chemistry, and the night bus has the same passengers, only older. One of them passed the exam at last on the top deck, between two stops.',
    quarrel:
      'The morning driver fills in the answers in pen, and wrongly, and {name} suspects a code.',
    quirk: 'looks in the mirror before telling a secret',
    wears: 'a dark blue blazer with a thermos in the pocket',
    scene: 'a bus windscreen with city lights',
  },
];
