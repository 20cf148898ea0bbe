interface FaceExpression {
  name: string;
  description: string;
  aliases: readonly string[];
  /** Whether the eyes may blink with this expression. */
  blink: boolean;
  /** Replaces an extra expression that a pack can't draw. */
  fallback?: string;
}

export const FACE_NEUTRAL = 'neutral';

export const FACE_EXPRESSIONS: readonly FaceExpression[] = [
  {
    name: FACE_NEUTRAL,
    description: 'Calm, attentive default. Ordinary talk, listening, explaining.',
    aliases: ['calm', 'default', 'normal', 'listening'],
    blink: true,
  },
  {
    name: 'happy',
    description: 'Warm smile. Pleased, friendly, agreeing, glad to see them.',
    aliases: ['smile', 'glad', 'pleased', 'warm', 'giggles', 'relieved'],
    blink: true,
  },
  {
    name: 'laugh',
    description: 'Eyes squeezed shut, big open grin. Something is genuinely funny.',
    aliases: ['laughing', 'lol', 'laughs', 'snorts'],
    blink: false,
  },
  {
    name: 'excited',
    description: "Wide bright eyes, open smile. Hyped, eager, can't wait, big news.",
    aliases: ['hyped', 'eager', 'thrilled', 'delighted'],
    blink: true,
  },
  {
    name: 'smug',
    description: 'Half-lidded eyes, one-sided smirk. Teasing, told-you-so, playful mischief.',
    aliases: ['teasing', 'mischievous', 'proud', 'cocky'],
    blink: true,
  },
  {
    name: 'pout',
    description: 'Pursed lips, brows knit. Mock-offended, sulking, playful protest.',
    aliases: ['sulk', 'hmph', 'huff', 'pouting'],
    blink: true,
  },
  {
    name: 'sad',
    description: 'Brows tilted up in the middle, mouth down. Disappointed, sympathetic, hurt.',
    aliases: ['upset', 'disappointed', 'sorry', 'hurt'],
    blink: true,
  },
  {
    name: 'surprised',
    description: 'Eyes wide, brows high, small open mouth. Caught off guard, shocked, wait what.',
    aliases: ['shocked', 'shock', 'gasp', 'gasps', 'wow'],
    blink: true,
  },
  {
    name: 'embarrassed',
    description:
      'Blushing, eyes darting away, wobbly mouth. Complimented, flustered, caught out, shy.',
    aliases: ['blush', 'blushing', 'flustered', 'shy', 'awkward', 'nervous'],
    blink: true,
  },
  {
    name: 'thinking',
    description: 'Glancing up and aside, mouth pressed. Considering, unsure, trying to remember.',
    aliases: ['hmm', 'pondering', 'unsure', 'curious', 'confused'],
    blink: true,
  },
  {
    name: 'sleepy',
    description: 'Heavy lids, slack calm face. Tired, late at night, winding down, cozy.',
    aliases: ['tired', 'drowsy', 'yawn', 'exhales'],
    blink: true,
  },
  {
    name: 'annoyed',
    description: 'Brows down, narrowed eyes, flat frown. Irritated, grumpy, mock anger.',
    aliases: ['angry', 'irritated', 'grumpy', 'mad', 'ugh'],
    blink: true,
  },
];

export const FACE_EXTRA_EXPRESSIONS: readonly FaceExpression[] = [
  {
    name: 'deadpan',
    description: 'Flat, blank face. Dry remarks, stating the obvious, unimpressed.',
    aliases: ['flat', 'blank', 'expressionless', 'unimpressed'],
    blink: true,
    fallback: FACE_NEUTRAL,
  },
  {
    name: 'resigned',
    description: 'Drooping eyes, flat mouth. Sighing, giving in, doing it anyway.',
    aliases: ['sighs', 'sigh', 'sighing', 'weary', 'defeated', 'glum'],
    blink: true,
    fallback: 'sad',
  },
  {
    name: 'smirk',
    description: 'A faint lopsided smile. Dry amusement, quietly pleased.',
    aliases: ['wry', 'amused'],
    blink: true,
    fallback: 'smug',
  },
  {
    name: 'worried',
    description:
      'Brows raised in the middle, slight frown. Anxious, concerned for them, unsure it will go well.',
    aliases: ['concerned', 'anxious', 'uneasy'],
    blink: true,
    fallback: 'sad',
  },
];

/** In the order in which models are offered them. */
export const FACE_ALL_EXPRESSIONS = [...FACE_EXPRESSIONS, ...FACE_EXTRA_EXPRESSIONS];
export const FACE_OFFERED_NAMES = FACE_ALL_EXPRESSIONS.map(({ name }) => name);
