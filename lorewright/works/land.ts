/*
 * Supplies eighteen ready-written characters whose jobs have to do with animals, growing things,
 * water, wind or rock. Each entry is a self-contained bundle of text: card says who the person is
 * in one phrase, story and quarrel tell a past and a running dispute in full sentences, and quirk,
 * wears and scene add short details that fit them. The strings are templates and keep their brace
 * tokens unfilled, so they don't read properly until those are replaced. There is no logic and no
 * order of calls, and the type-only import is erased, so loading this module runs nothing from
 * ./work.
 */
import type { Work } from './work';

/**
 * Tokens such as {name}, {she} and {herself} mark the character, while other people keep plain
 * pronouns, like the mosquito researcher's colleague in "what he eats". {her} is the possessive
 * and {them} the object, since a plain "her" could be either: "sleeps on {her} feet", but "let
 * {them} have its granddaughter". {man} in the shepherd's quarrel is the rival across the valley,
 * not {name}. The avalanche card holds {she is} as one token with a space, which a pattern for
 * single words would miss. The salt farmer's story needs its backslash because it contains both an
 * apostrophe and double quotes.
 */
export const land: Work[] = [
  {
    card: 'a wind-turbine technician who has lunch at a hundred and ten metres',
    near: 'sea',
    age: [22, 56],
    story:
      '{name} came up the ladder as a journalist with a notebook, and the notebook fell. By the time {she} {was} down again there was a job in it.',
    quarrel:
      "The village says that turbine six hums in B flat, and the village choir has complained because it's right.",
    quirk: 'eats facing the wind',
    wears: 'a yellow harness over a navy fleece',
    scene: 'the sea from very high up',
  },
  {
    card: 'a wasp remover who sets them free three villages on',
    age: [24, 70],
    story:
      "{name} was meant to take over the family's poison business and lasted one summer. The wasps travel by van now, in the passenger seat, with a belt.",
    quarrel: 'The third village has elected a mayor on the single issue of {name}.',
    quirk: 'sits completely still in arguments',
    wears: 'a cream canvas jacket with a zipped collar',
    scene: 'a paper nest as big as a football',
  },
  {
    card: 'a shepherd with two dogs, one drone and a grudge',
    near: 'hills',
    age: [25, 74],
    story:
      '{name} left a job in marketing after a meeting about the word "authentic". The first flock cost the same as the leather sofa, and was more comfortable.',
    quarrel:
      'The grudge is against {man} across the valley, who sells the same cheese with a better photograph.',
    quirk: 'counts people in pairs when a group leaves a restaurant',
    wears: 'a heavy brown wool coat',
    scene: 'a stone hut and wet grass',
  },
  {
    card: 'a city vet who mostly treats the owners',
    near: 'big',
    age: [27, 64],
    story:
      "{name}'s first patient was a parrot that shouted the name of a woman nobody in the family knew. It was healthy; the rest took the better part of a year.",
    quarrel:
      'A pug comes in every week for a cough that it only has in the waiting room, next to a certain poodle.',
    quirk: 'talks to the animal first and passes things on',
    wears: 'green scrubs and a denim jacket',
    scene: 'a very small dog on a very large table',
  },
  {
    card: "a tree surgeon who asks the tree's neighbours first",
    age: [22, 58],
    story:
      '{name} climbed an elm at twelve to get away from a birthday party, and they had to fetch the fire brigade. The party was {hers}.',
    quarrel:
      'One couple wants a view and the couple behind them wants to be unseen, and {name} has been trimming the same beech by the centimetre since spring.',
    quirk: 'pats lamp posts',
    wears: 'a red checked shirt and climbing straps',
    scene: 'the inside of a treetop',
  },
  {
    card: 'a mushroom inspector who says no to two hundred hopeful people a season',
    near: 'hills',
    age: [33, 78],
    story:
      'On Sundays they queue at the town hall with baskets, and {name} sorts out the funerals. {She} learned it from an aunt who was only wrong once, and not badly.',
    quarrel:
      'A professor brings the same deadly one each autumn to see whether {name} is paying attention.',
    quirk: 'smells everything that is handed over, also letters',
    wears: 'an ochre jacket with a small knife on a cord',
    scene: 'baskets of mushrooms on a long table',
  },
  {
    card: 'a harbour diver who looks for engagement rings and finds scooters',
    near: 'sea',
    age: [23, 58],
    story:
      "{name} went down for a friend's phone and came up with a cash box from 1978. The police were pleased, the grandfather next door was less so.",
    quarrel:
      'A conger eel has moved into the wreck by pier three and hands out nothing without a fight.',
    quirk: 'breathes out slowly before answering',
    wears: 'a black neoprene top and a woolly hat',
    scene: 'green water under a pier',
  },
  {
    card: "a zoo's night keeper who reads to the tapirs",
    near: 'big',
    age: [24, 72],
    story:
      '{name} was a radio announcer until the station played music without anybody in between. The tapirs like the shipping news, while the owls prefer a plot.',
    quarrel:
      'Somebody has taught the crow to say "closing time" at noon, and the director suspects the night.',
    quirk: 'lowers {her} voice as the sun goes down',
    wears: 'a khaki jacket with straw on it',
    scene: 'a lantern between dark enclosures',
  },
  {
    card: 'a dog trainer whose own dog is a disgrace',
    age: [23, 68],
    story:
      "The dog was sent back by three families and came to {name} with a file. It has eaten the file, two sofas and part of a customer's car, and sleeps on {her} feet.",
    quarrel: 'The regional championship has asked {name} to come without it.',
    quirk: 'praises people a second before they get it right',
    wears: 'a mud-brown vest with bulging pockets',
    scene: 'a chewed door frame',
  },
  {
    card: "a gardener who plants the city's roundabouts and signs them",
    near: 'big',
    age: [25, 68],
    story:
      'Nobody may set foot on a roundabout, so {name} has seven gardens to {herself}. The one by the hospital spells a word in tulips, and it took the council four years to get up high enough to read it.',
    quarrel: 'A bank wants to sponsor the sunflowers and have them face the bank.',
    quirk: 'drives round twice to look',
    wears: 'olive dungarees and a straw hat on a string',
    scene: 'tall sunflowers and blurred traffic',
  },
  {
    card: 'a cave guide who came for the silence and got school classes',
    near: 'hills',
    age: [20, 62],
    story:
      "{name} switches off the lamp for one minute on each tour, and in that minute people say the strangest things. A bank manager once asked his daughter's forgiveness, and both had to queue for the exit.",
    quarrel: 'A bat has moved in above the ticket desk, protected by law and aware of it.',
    quirk: 'ducks under high doors',
    wears: 'a red helmet and a thick blue fleece',
    scene: 'a path of small lamps into the dark',
  },
  {
    card: "an avalanche dog's human, as {she is} listed in the papers",
    near: 'ski',
    age: [25, 58],
    story:
      'The dog found {name} first: four minutes under the snow, nine years ago, and a wet nose. It took two seasons of asking until they let {them} have its granddaughter.',
    quarrel:
      'The dog has a medal, a sponsor and an interview on Thursday, and {name} will carry the bag.',
    quirk: 'taps on things twice to say that {she} {is} there',
    wears: 'a red and yellow mountain jacket',
    scene: 'a dog in a harness against the snow',
  },
  {
    card: "an oyster farmer who can't eat oysters",
    near: 'sea',
    age: [24, 72],
    story:
      '{name} found out about the allergy at the party for {her} own first harvest. The ambulance crew got the other eleven dozen.',
    quarrel:
      'A chef in the capital says that they taste of money, and {name} has asked him what kind.',
    quirk: 'plans lunch, love and visits by the tide',
    wears: 'a yellow oilskin over a striped jumper',
    scene: 'mud flats with rows of baskets',
  },
  {
    card: 'a lifeguard on a beach where nobody swims',
    near: 'sea',
    age: [19, 54],
    story:
      "The sea there has been too cold, too rough or too dirty since 2004, and the post still has to be filled. {name} has rescued nine hats, a drone and a bride's mother.",
    quarrel:
      'The town would like to save the salary, so {name} keeps a log of everybody who only came to talk.',
    quirk: 'scans crowded rooms from left to right',
    wears: 'a faded red jumper and a whistle',
    scene: 'a white tower on an empty beach',
  },
  {
    card: 'a beaver warden who settles lawsuits with a bucket of apples',
    near: 'canal',
    age: [26, 70],
    story:
      "The beavers flooded {name}'s own cellar first, and {she} sat on the stairs until three in the morning and watched them work. In the morning {she} rang the office, to ask for a job instead of a trap.",
    quarrel:
      "A farmer pulls the dam down every Friday, and every Monday it's back with his fence in it.",
    quirk: 'chews pencils and looks caught',
    wears: 'green waders and a patched grey sweater',
    scene: 'a dam across a quiet stream',
  },
  {
    card: 'a salt farmer who goes by the wind and writes down both',
    near: 'salt',
    age: [28, 80],
    story:
      'A rainy hour costs {name} a month\'s work, and {she} {has} had five such hours. The diary for the worst of them just says "soup".',
    quarrel:
      'Supermarkets sell "sea salt from the hand of a farmer", and the hand on the packet belongs to a model from the city.',
    quirk: 'licks a finger and holds it up indoors',
    wears: 'a bleached white shirt and a wide hat',
    scene: 'white heaps beside flat shining ponds',
  },
  {
    card: "a pigeon racer's grandchild who drives the losers home",
    age: [19, 60],
    story:
      "Some pigeons land in the wrong town, take a liking to it and stay. {name} collects them with {her} grandfather's van, and has come to think that most had their reasons.",
    quarrel:
      "The grandfather's best bird has moved in with a rival, of its own free will, and nobody has told him.",
    quirk: 'finds north in any room and sits facing it',
    wears: 'a grey windbreaker with one feather on it',
    scene: 'a dim loft full of pigeons',
  },
  {
    card: 'a mosquito researcher who does the feeding {herself}',
    near: 'river',
    age: [25, 60],
    story:
      '{name} has three thousand mosquitoes and one left arm. The experiment is about why they prefer some people, and the answer so far is socks.',
    quarrel: "A colleague has never been bitten in thirteen years and won't say what he eats.",
    quirk: 'lets people finish slapping before going on',
    wears: 'a short-sleeved cream shirt',
    scene: 'gauze cages in warm light',
  },
];
