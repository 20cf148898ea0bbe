import type { Answers } from './model';

/** The steps of a call. `quiet` waits until nobody speaks. */
export type Scene = readonly (
  | { call: readonly string[] }
  | { say: string; isNod?: true }
  /** Says it more quietly than before. */
  | { say: string; volume: number }
  | { type: string }
  /** Waits until a companion says this. */
  | { hear: string }
  /** Turns on a television in the room, with this many seconds between its lines. */
  | { television: number | 'off' }
  | { press: string }
  | { wait: number }
  | { quiet: true }
)[];

export const OTHER = 'Juna';

const QUIET = { quiet: true } as const;
const LONG_TALE =
  'so this morning i went to the market and the man with the apples was there and he told me that his dog had run away in the night and that he had looked for it in every street down to the river and then he heard it bark on a boat and the boat was already leaving so he jumped into the water with all his clothes on and everybody on the bridge was cheering and in the end the dog came back by itself';

/** Lines of a television. The companion should answer the user first. */
export const TELEVISION = [
  'the boat was never mine to sell',
  'you said that last winter too',
  'nobody comes here after dark',
  'i left the lamp on for him',
];

/** Five questions while a television talks. */
const besideTelevision = (pauseS: number): Scene => [
  { call: ['Mira'] },
  QUIET,
  { television: pauseS },
  { wait: 4 },
  { say: 'can you hear me' },
  { hear: 'Loud and clear' },
  { wait: 3 },
  { say: 'who sold the boat' },
  { hear: 'My brother did' },
  { wait: 3 },
  { say: 'which pan do i need' },
  { hear: 'The heavy one' },
  { wait: 3 },
  { say: 'what is the weather like' },
  { hear: 'The cat refuses' },
  { wait: 3 },
  { say: 'tell me about the queen' },
  { hear: 'have the oven on Sundays' },
  { television: 'off' },
  { press: 'Leave call' },
  { wait: 2 },
  { press: 'Home' },
];

export const SCENES: Readonly<Record<string, Scene>> = {
  'with a television': besideTelevision(0),
  'with a slow film': besideTelevision(2.5),
  'quiet "stop"': [
    { call: ['Mira'] },
    QUIET,
    ...['stop', 'please stop talking now', 'stop it mira'].flatMap((text) => [
      { say: 'tell me about the queen' },
      { wait: 5 },
      // She ignores other quiet words.
      { say: 'which pan do i need', volume: 0.25 },
      { wait: 3 },
      { say: text, volume: 0.25 },
      QUIET,
    ]),
    { press: 'Leave call' },
    { wait: 2 },
    { press: 'Home' },
  ],
  'first words': [
    { call: ['Mira'] },
    // She says hello at the same time.
    { wait: 1.2 },
    { say: 'can you hear me' },
    QUIET,
    { say: 'tell me about the queen' },
    { wait: 3 },
    { say: 'stop' },
    QUIET,
    { press: 'Leave call' },
    { wait: 2 },
    { press: 'Home' },
  ],
  'with one': [
    { call: ['Mira'] },
    QUIET,
    ...Array.from({ length: 4 }, () => [{ say: 'can you hear me' }, QUIET]).flat(),
    { say: 'tell me about the queen' },
    { wait: 4 },
    { say: 'uh huh', isNod: true },
    { wait: 4 },
    { say: 'no wait a second i meant the story about your brother and the boat' },
    { wait: 3 },
    { press: 'Interrupt' },
    { wait: 2 },
    { say: 'who sold the boat' },
    QUIET,
    { say: 'thank you' },
    QUIET,
    { say: LONG_TALE },
    QUIET,
    { say: 'tell me about the queen' },
    { wait: 3 },
    { type: 'which pan do i need' },
    QUIET,
    { say: 'what is the weather like' },
    { wait: 2.2 + 0.2 },
    { say: 'wait' },
    QUIET,
    { press: 'Leave call' },
    { wait: 2 },
    { press: 'Home' },
  ],
  'with two': [
    { call: ['Mira', OTHER] },
    QUIET,
    { say: 'how was your weekend' },
    QUIET,
    { say: 'how was your weekend' },
    { wait: 3 },
    { say: 'hold on what kind of soup was it' },
    QUIET,
    { say: 'how was your weekend' },
    { wait: 3 },
    { type: 'which pan do i need' },
    QUIET,
    { say: 'what do you like to eat' },
    QUIET,
    { press: 'Leave call' },
    { wait: 2 },
    { press: 'Home' },
  ],
};

export const ANSWERS: Readonly<Record<string, Answers>> = {
  Mira: [
    ['answer the phone', 'Hey, there you are.'],
    ['can you hear me', 'Loud and clear. Can you hear me?'],
    [
      'about the queen',
      [
        'Once upon a time there was a queen who baked her own bread every night, while all the others in the palace were asleep.',
        'Her oven stood right behind the throne, and on cold mornings the ministers wondered why it was so wonderfully warm there.',
        'One evening a young baker smelled the rye from the other side of the river, swam across and climbed in through the window.',
        'She threw a whole sack of flour at him, and then she asked him what he thought of her crust, because nobody else had ever tried it.',
        'He said that it needed more salt and a little less pride, and so she married him within the week and let him have the oven on Sundays.',
      ].join(' '),
    ],
    [
      'your brother and the boat',
      [
        'Oh, that one, I should have known that you would ask for it sooner or later.',
        'My brother once bought a wonderful green boat at the market, and it had everything that a boat needs except for a bottom.',
        'He only noticed it in the middle of the lake, when his sandwiches began to swim away from him one after the other.',
        'So he sold it to our uncle the very next day, and told him that it was a boat for people who like to walk.',
      ].join(' '),
    ],
    ['who sold the boat', 'My brother did, to our poor uncle.'],
    ['thank you', 'Any time.'],
    ['came back by itself', 'All that swimming, and the dog walked home. I love that dog.'],
    ['which pan', 'The heavy one, with the lid.'],
    [
      'the weather',
      'It has rained since breakfast and the gutter sings. The cat refuses to go out.',
    ],
    ['wait', 'All right, I am quiet.'],
    ['stop', 'All right.'],
    [
      'how was your weekend',
      'Saturday I slept until noon and then I stayed in bed with a book. Then I made a large pot of soup for the whole street. It had far too much pepper in it.',
    ],
    ['what kind of soup', 'Potato. With pepper, mostly.'],
    [
      'like to eat',
      'Cinnamon rolls, of course. Warm ones, straight from the oven, with too much butter.',
    ],
    ['one small fish', 'One small fish is still a dinner.'],
  ],
  [OTHER]: [
    ['added to an ongoing', 'Hello you two.'],
    [
      'how was your weekend',
      'I went out on the boat with my cousins on Saturday morning. The wind was wrong all day and somebody had forgotten the tea. We came home with one small fish.',
    ],
    ['what kind of soup', '(silence)'],
    ['which pan', '(silence)'],
    ['like to eat', 'Anything that somebody else has cooked.'],
    ['too much butter', 'There is no such thing as too much butter.'],
  ],
};
