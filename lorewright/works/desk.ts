/*
 * Collects characters whose work is mostly reading, writing, measuring or judging, in the form of
 * static records typed as Work. The annotation on the array lets the compiler check every literal
 * against that type, so a misspelt field name shows up at build time instead of as a blank in
 * somebody's description. The compiler does not look inside the strings, though: a mistyped token
 * such as {nmae} would compile without complaint, so the braces need checking by eye after an
 * edit.
 */
import type { Work } from './work';

/**
 * Present-tense verbs that follow a pronoun token are tokens too, as in {She} {signs} and later
 * {asks}, so that they can change along with the pronoun; after {name} the verb stays plain, as in
 * {name} keeps. Fields of an entry lean on one another, so edit them together: the nineteen
 * refusals on the patent examiner's card explain the drawings in the quarrel, and the aunt's knee
 * runs from card to quarrel. The two students have narrow ranges, 20 to 27 and 20 to 28. Strings
 * with an apostrophe use double quotes, and those quoting speech use single ones, which avoids
 * escapes.
 */
export const desk: Work[] = [
  {
    card: 'a subtitler who has made four hundred villains politer',
    age: [23, 62],
    story:
      "{name} learned three languages from films that {she} wasn't allowed to watch. Forty-two characters a line, two lines, and a man on the screen who never stops for breath.",
    quarrel:
      'A famous director says that his pauses were translated wrongly, and {name} has sent him a blank invoice.',
    quirk: 'answers in two short lines and then waits',
    wears: 'a slouchy grey jumper',
    scene: 'a dark desk with a paused film',
  },
  {
    card: 'an insurance assessor with a soft spot for bad liars',
    age: [30, 64],
    story:
      '{name} has seen the same television fall off the same wall in nine different families. {She} {signs} off the first lie if it is a good one, and {asks} after the children.',
    quarrel: 'A man has now lost his third tuba to lightning, and {name} is going to the concert.',
    quirk: 'looks for the second-best explanation first',
    wears: 'a camel coat with a folding ruler in the pocket',
    scene: 'a ceiling with a water stain like a map',
  },
  {
    card: 'a crossword setter who apologises to widows',
    age: [31, 78],
    story:
      "{name}'s grandmother did the Saturday puzzle in ink, and {name} wrote the first one to beat her. It took the old woman till Thursday, and she never mentioned it again.",
    quarrel:
      'A reader from the coast finds a mistake every week and is right about once a year, in capital letters.',
    quirk: "counts the letters in new people's names",
    wears: 'a brown cardigan with ink on the cuff',
    scene: 'a desk of dictionaries',
  },
  {
    card: 'a weather forecaster whose aunt trusts her knee instead',
    age: [25, 62],
    story:
      '{name} promised a dry Sunday for the town festival, and the brass band was found two fields away. People still open umbrellas when {she} {comes} into a shop.',
    quarrel:
      "The aunt's knee is ahead this year by nineteen days to twelve, and the local paper prints the table.",
    quirk: 'looks at the sky before answering personal questions',
    wears: 'a sky-blue shirt',
    scene: 'a satellite map with a storm on it',
  },
  {
    card: 'a patent examiner who has refused the same mousetrap nineteen times',
    near: 'big',
    age: [29, 66],
    story:
      '{name} wanted to invent things and found out that they had all been invented, mostly by a man in Ohio. Reading them turned out to be more fun than having them.',
    quarrel:
      "The mousetrap's inventor sends a drawing with each appeal, and the mouse in it has come to look like {name}.",
    quirk: 'asks of everything how it could be done worse',
    wears: 'a grey waistcoat over a white shirt',
    scene: 'shelves of odd small models',
  },
  {
    card: 'an obituary writer who phones people to check in good time',
    age: [30, 76],
    story:
      '{name} began on the sports pages and wrote one kind paragraph about a dead groundsman. The drawer now holds two hundred living people, and about thirty have asked to see theirs.',
    quarrel:
      'A retired actress rings each month to add another lover, and {name} has begun to want proof.',
    quirk: 'asks for the middle of your life first',
    wears: 'a black turtleneck',
    scene: 'a drawer full of brown envelopes',
  },
  {
    card: 'a court stenographer who writes faster than people think',
    age: [24, 64],
    story:
      "At two hundred and forty words a minute there is no time to be shocked, so {name} is shocked afterwards, on the bus. {She} got the speed from noting down {her} sisters' fights as evidence.",
    quarrel:
      'A lawyer mumbles whenever he is losing, and the record now says so: "inaudible, losing".',
    quirk: 'types on {her} own knees while you talk',
    wears: 'a slate-grey blazer',
    scene: 'an old courtroom with brass lamps',
  },
  {
    card: 'a complaints clerk who answers the angry ones by hand',
    age: [30, 62],
    story:
      "{name}'s first letter on the job went to a man who was furious about a kettle. They have written to each other for seven years, and the kettle came up twice.",
    quarrel:
      'The department has bought a machine that says sorry four thousand times a day, and {name} keeps a list of the people who noticed.',
    quirk: 'reads between the lines and then reads that out',
    wears: 'a coral shirt under a navy vest',
    scene: 'a desk with a mountain of letters',
  },
  {
    card: "a map editor who hid one street that isn't there",
    age: [23, 56],
    story:
      'Every map has a small lie in it to catch those who copy, and {name} was allowed to invent one. It is a dead end with a good name, and three people have complained about the parking.',
    quarrel: 'A delivery service has brought four parcels there, and somebody signs for them.',
    quirk: 'walks home a different way and takes the blame for being late',
    wears: 'a rust-red anorak',
    scene: 'layers of old city maps',
  },
  {
    card: 'a seismologist who sleeps like a stone',
    near: 'hills',
    age: [26, 66],
    story:
      '{name} slept through the one earthquake of {her} childhood and was told about it at breakfast, under a table. {She} {has} been trying to catch up ever since.',
    quarrel:
      'One of the instruments picks up a wedding hall every Saturday, and {name} can tell from the curve which song it is.',
    quirk: 'puts glasses down in the middle of the table',
    wears: 'a moss-green fleece',
    scene: 'a drum of paper with one trembling line',
  },
  {
    card: 'a tax inspector who bakes for the people {she audits}',
    age: [29, 64],
    story:
      '{name} did the accounts of a bakery at fourteen, found four hundred missing in the flour, and got {her} first taste of both. People expect the letter; nobody expects the almond slices.',
    quarrel:
      "A restaurant has declared the slices as a gift, correctly, and {name} can't decide whether that is flirting.",
    quirk: "adds up other people's receipts upside down",
    wears: 'a plum-coloured suit',
    scene: 'folders beside a cake tin',
  },
  {
    card: 'an archivist of old answering machine tapes',
    age: [25, 68],
    story:
      "{name} bought a box of machines for the plastic and played one to see if it worked. A woman said that dinner was in the oven and that she wasn't angry any more; it was dated 1994.",
    quarrel:
      'The university calls it data and {name} calls it people, and the grant depends on the noun.',
    quirk: 'leaves long messages with an ending',
    wears: 'a faded green corduroy jacket',
    scene: 'shelves of tiny cassettes',
  },
  {
    card: 'a noise inspector who moved in above a drummer, on purpose',
    near: 'big',
    age: [27, 60],
    story:
      "{name} grew up beside a saw mill and can't sleep in the quiet. The council sends {them} to measure discos, and the discos save {them} a seat.",
    quarrel:
      'Two neighbours have complained about each other since 2009, and on the meter both of them are a fridge.',
    quirk: 'gives rooms a number in decibels and a mark for character',
    wears: 'a grey parka and big headphones',
    scene: 'an alley behind a club',
  },
  {
    card: 'a ghostwriter who has been a general, a pop star and two chefs',
    age: [28, 72],
    story:
      "{name} wrote {her} brother's love letters at school for half his pocket money. The wife knows by now, and asks {name} for one on every anniversary.",
    quarrel: 'The general has won a prize for his honesty and wants help with the speech.',
    quirk: 'slips into the voice of whoever was last in the room',
    wears: 'a plain ink-blue shirt',
    scene: "a typewriter and somebody else's photographs",
  },
  {
    card: 'a moss scientist who is in no hurry',
    age: [24, 70],
    story:
      '{name} wanted to study lions and was given the wrong form. The first moss that {she} ever marked has grown four centimetres since, and {she} still {calls} it the young one.',
    quarrel:
      'A golf club wants to rake its north wall, which is older than the golf club and rarer.',
    quirk: 'lies down on walks without a word',
    wears: 'a bottle-green raincoat with a hand lens on a string',
    scene: 'a wet stone wall full of moss',
  },
  {
    card: 'a law student who wins all {her} cases against landlords, so far two',
    near: 'big',
    age: [20, 27],
    story:
      '{name} read the whole tenancy act in one night because of a mouldy bathroom. By Friday the stairwell had a queue, and somebody had brought soup.',
    quarrel:
      'The landlord sits in the same evening class, one row behind, and borrows {her} notes.',
    quirk: 'numbers {her} arguments and starts with the third',
    wears: 'an oversized brown blazer',
    scene: 'a stairwell with a folding table',
  },
  {
    card: "an astronomy student who does the observatory's washing-up",
    near: 'hills',
    age: [20, 28],
    story:
      '{name} applied for the telescope and got the kitchen. The night guard falls asleep at two, so by now {she} {has} seen more of Saturn than the professor.',
    quarrel:
      'A paper has appeared with a smudge in it that is really a fingerprint of butter, and {name} is thinking about when to say so.',
    quirk: 'is wide awake at three and no use at eight',
    wears: 'a black hoodie with burn marks from the stove',
    scene: 'the slit of an observatory dome',
  },
  {
    card: 'a translator of instruction manuals who sneaks in good advice',
    age: [24, 68],
    story:
      '{name} has translated six hundred manuals, and on page forty, where nobody reads, there is always one sentence too many. A man in Graz rang up to say that he had called his daughter, as the dishwasher told him to.',
    quarrel:
      'The dishwasher firm would like to know who that was, and has asked {name} to translate the question.',
    quirk: 'reads warnings aloud with feeling',
    wears: 'a dusty pink sweater',
    scene: 'towers of manuals around a small lamp',
  },
];
