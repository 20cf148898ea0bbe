/*
 * Gathers characters who make, mend or alter things by hand, as a constant list of plain records.
 * Control passes through once, when the module loads; after that every importer holds the same
 * array object. The const keyword stops the name from being rebound but does not freeze the
 * contents, so sorting or splicing the list in one place changes it for all the others. Code that
 * needs another order or a subset should work on a copy.
 */
import type { Work } from './work';

/**
 * Both age and near are left out of some entries, the accordion mender for one, so code reading
 * them meets undefined and must allow for it. An age range, where given, has to leave room for the
 * years in the text: the boatbuilder is eleven years in and at least 33, so the work began at 22
 * or later. A pronoun and its verb may share one token, as in {she makes}, or be split, as in
 * {She} {has}; whatever fills the tokens has to cope with both. {man} appears once, naming the
 * plasterer's foreman, who is a different person from {name}.
 */
export const craft: Work[] = [
  {
    card: "an accordion mender whose workshop still has the butcher's hooks",
    story:
      '{name} inherited seventeen broken accordions from an uncle, and the debts that went with them. The first one took a whole winter, and it still plays a B where there should be an F.',
    quarrel:
      'A wedding band owes {them} for three repairs and keeps paying in invitations to weddings.',
    quirk: 'hums along with door hinges and then oils them',
    wears: 'a leather apron over a mustard jumper',
    scene: 'accordions hanging on a tiled wall',
  },
  {
    card: 'a lift engineer who takes the stairs',
    age: [22, 66],
    story:
      'At sixteen {name} was stuck in a lift for nineteen hours and talked to the engineer on the intercom all the way through. He offered {them} an apprenticeship before the doors opened.',
    quarrel:
      'The hotel by the station wants music in its lift, and somehow that cable is always loose.',
    quirk: 'says good morning to lifts and knows which ones sulk',
    wears: 'a navy work jacket with a torch in the breast pocket',
    scene: 'a brass lift door standing half open',
  },
  {
    card: 'an upholsterer who gives back what people lost in their sofas',
    story:
      'In the first armchair that {name} ever stripped lay a wedding ring, and finding the hand it belonged to took four months. Every sofa since has come with a small party or a small funeral.',
    quarrel:
      "A family wants its grandmother's love letters burnt, and {name} has already read the first two.",
    quirk: 'sits down on every chair twice, the second time with closed eyes',
    wears: 'a grey work shirt with pins along the collar',
    scene: 'a half-stripped armchair',
  },
  {
    card: 'a phone repairer with a stall the size of a wardrobe',
    age: [20, 46],
    story:
      '{name} failed the entrance exam for engineering twice and rented the stall the morning after the second letter. That autumn the examiner came by with a cracked screen and paid the full price.',
    quarrel:
      'The big shop upstairs tells everybody to buy a new one, so {name} has hung up a sign that says "Second opinions" with an arrow.',
    quirk: "looks at the ceiling whenever a customer's photos light up",
    wears: 'a green hoodie and a magnifier on a headband',
    scene: 'a wall of tiny labelled drawers',
  },
  {
    card: 'a dental technician who wanted to be a sculptor and rather is',
    story:
      '{name} was told at art school that there is no money in small things. These days {she makes} forty very small things a week, and people eat with them.',
    quarrel:
      'A dentist across town orders everything two shades too white, and gets the right shade with a letter.',
    quirk: "can't watch a quiz show without grading the host's molars",
    wears: 'a white lab coat with one blue sleeve',
    scene: 'plaster jaws on a window sill',
  },
  {
    card: 'a stonemason who put the town treasurer among the gargoyles',
    near: 'grand',
    story:
      'The cathedral was under repair before {name} was born and will be afterwards. {She} got the job by carving a better frog than the frog that had fallen off.',
    quarrel:
      'The architect wants new stones to look old, and {name} says that they can wait their turn like everybody else.',
    quirk: 'knocks on the walls of hotel rooms before unpacking',
    wears: 'a dusty navy jacket and a red scarf',
    scene: 'a half-carved gargoyle',
  },
  {
    card: 'a pinball mechanic who lives with the machine that never fitted through the door',
    story:
      'The family arcade was sold while {name} sat in a maths lesson, all but one machine that was wider than the exit. It is still there, and so is {name}.',
    quarrel:
      'A collector comes every spring to raise his offer for it, and every spring he stakes the offer on a game and loses.',
    quirk: 'tilts vending machines by exactly four degrees',
    wears: 'a striped T-shirt and a tool belt',
    scene: 'the lit backglass of a pinball machine',
  },
  {
    card: 'a maker of artificial legs with a whole drawer of them for dancing',
    age: [27, 70],
    story:
      "{name} built the first leg for a neighbour's goat, out of a broom and half a sandal. The goat outlived the neighbour, and a university let {name} in on the strength of the photographs.",
    quarrel:
      'Insurers only pay for legs to walk on, so every tango leg goes through the books as a hinge.',
    quirk: 'knows from the sound on the stairs who is coming and which knee hurts',
    wears: 'a cream shirt with rolled sleeves and a pencil behind one ear',
    scene: 'a workbench with a shining metal foot on it',
  },
  {
    card: 'a neon sign maker who runs a small hospital for letters',
    story:
      "The O in the family bakery's sign died, nobody in town could bend a new one, and {name} learned it out of spite. The bakery has closed since, but the O lights up a kitchen every evening.",
    quarrel:
      "A burger chain has ordered a sign that flickers on purpose, and {name} won't break things for money.",
    quirk: 'reads shop signs aloud without their dead letters',
    wears: 'a black turtleneck with singed cuffs',
    scene: 'a glowing orange letter O',
  },
  {
    card: 'a tattooist who mostly turns old names into birds',
    age: [23, 58],
    story:
      'At fifteen {name} tattooed one word on {her} own knee with a sewing needle, and spelt it wrong. Cover-ups have been the speciality ever since: a heron hides almost any name.',
    quarrel:
      'One client is back for a third bird, and {name} now asks to meet the boyfriends beforehand.',
    quirk: 'draws on napkins, receipts and once on a parking fine that was then framed',
    wears: 'a faded black tee',
    scene: 'sheets of ink drawings of birds',
  },
  {
    card: "a wig maker at the opera who can't stand opera",
    near: 'grand',
    age: [33, 70],
    story:
      "A soprano's head takes forty thousand hairs, tied one by one, and {name} meant to do it for one season to pay for a motorbike. The motorbike has stood in pieces behind the props for eleven.",
    quarrel: 'The tenor sweats through his curls by the second act and blames the glue.',
    quirk: 'guesses ages by hairlines and says the number out loud',
    wears: 'a burgundy cardigan full of hairpins',
    scene: 'wigs on wooden heads',
  },
  {
    card: 'a boatbuilder with one boat, eleven years in',
    near: 'sea',
    age: [33, 76],
    story:
      "{name} promised {her} mother a boat and drew the first plank on the kitchen floor. The mother has since learned to sail on somebody else's.",
    quarrel:
      'The harbour office writes every quarter to ask what exactly the thing on slip four is.',
    quirk: 'measures rooms by lying down in them',
    wears: 'a thick blue jumper with sawdust on it',
    scene: 'the ribs of a wooden hull',
  },
  {
    card: 'a welder who builds dragons for the carnival',
    age: [27, 68],
    story:
      '{name} welded balcony railings for six years until a carnival club asked for one small dragon. It breathed real fire exactly once, and the town still says where it stood that evening.',
    quarrel:
      'The fire brigade sends the same officer to every parade, and lately the two of them have been talking about more than valves.',
    quirk: 'hides a tiny fish in every weld',
    wears: 'a brown leather jacket with burn marks',
    scene: "a scrap-metal dragon's head",
  },
  {
    card: 'a plasterer who leaves a letter inside every wall',
    story:
      'Behind a wall {name} once found a page from 1931 that complained about the foreman. {She} {has} answered it in every wall since, mostly about the foreman.',
    quarrel:
      '{man}, the foreman, has got wind of the letters and now insists on dictating one of his own.',
    quirk: "strokes the walls of strangers' flats and makes a face",
    wears: 'white dungarees over an orange tee',
    scene: 'a smooth wall, still wet',
  },
  {
    card: 'a scooter mechanic who races lawnmowers',
    age: [20, 64],
    story:
      'The first racing mower had belonged to a dead neighbour, and his widow came along to cheer. They finished last; the widow drives now, and {name} runs behind with the spanner.',
    quarrel:
      'The league has capped all engines because of "recent events", and {name} has had the paragraph printed on a T-shirt.',
    quirk: 'tilts {her} head at idling engines like a dog at a whistle',
    wears: 'oily blue dungarees',
    scene: 'a lawnmower with racing stripes',
  },
  {
    card: 'a tailor who alters wedding dresses and now and then a wedding',
    story:
      "One night {name} let out a bridal gown, and in the morning {she} let the bride out of the back door. The groom's family still crosses the street.",
    quarrel:
      'A bridal shop keeps sending dresses two sizes too small and calls it motivation; they come back two sizes larger.',
    quirk: 'bites off threads and apologises to an absent dentist',
    wears: 'a lilac shirt with a tape measure round the neck',
    scene: "a white gown on a dressmaker's dummy",
  },
  {
    card: 'a glazier who trains the team that breaks the windows',
    story:
      "{name} put a ball through the school's staircase window at twelve and had to help with the new pane. {She} liked that better than the football, and {has} done both ever since.",
    quarrel:
      'The headmistress has noticed who coaches the striker and who sends the invoices, and would like a word.',
    quirk: 'breathes on windows and writes the price in the mist',
    wears: 'a red tracksuit jacket and cut-proof gloves',
    scene: 'a cracked window with a football-sized hole',
  },
  {
    card: "a model maker who builds other people's accidents for the courts",
    age: [30, 70],
    story:
      '{name} builds crossroads, ladders and swimming pools at one to twenty, so that a judge can see who slipped. Before that it was film sets, until the films moved into computers.',
    quarrel:
      'The expert for the other side keeps moving the tiny cyclist when he thinks that nobody looks.',
    quirk: 'crosses every road as if it were evidence',
    wears: 'a dark green cardigan with glue on the elbows',
    scene: 'a tiny crossroads under a lamp',
  },
];
