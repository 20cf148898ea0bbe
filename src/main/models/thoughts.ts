const TAG = 'think(?:ing)?|thought|reasoning|seed:think';

/** Matches thoughts at the beginning of a reply, also those that haven't ended yet. */
const THOUGHTS = new RegExp(
  `^\\s*(?:${[
    `<(${TAG})>.*?(?:</\\1>|$)`,
    '\\[THINK\\].*?(?:\\[/THINK\\]|$)',
    '<\\|begin_of_thought\\|>.*?(?:<\\|end_of_thought\\|>|$)',
    '<\\|begin_of_solution\\|>',
    '(?=<\\|(?:start|channel)\\|>).*?(?:<\\|channel\\|>final[^<]*<\\|message\\|>|$)',
    // Some servers pass on the header of the model's turn. A last word may be half a role.
    '<(?:\\|im_start\\||start_of_turn)>(?:(?:assistant|model)\\b|(?!\\w*$))',
    '<\\|start_header_id\\|>[^<]*(?:<\\|end_header_id\\|>|$)',
  ].join('|')})\\s*`,
  'is',
);
const OPENING = new RegExp(`<(?:${TAG})>|\\[THINK\\]|<\\|begin_of_thought\\|>`, 'i');

const CLOSING_TAG = `(?<!["'\`“])(?:</(?:${TAG})>|\\[/THINK\\]|<\\|end_of_thought\\|>)`;
/**
 * Some models send only the closing tag. In quotes, code or the middle of a sentence, companions
 * only mention it.
 */
const CLOSING = new RegExp(
  `(?<![\\p{L}\\p{N},] )${CLOSING_TAG}\\s*|${CLOSING_TAG}(?=\\s*\\n\\s*\\S|[\\p{L}\\p{N}])\\s*`,
  'iu',
);

/** Matches what ends a reply. Some servers pass it on, and the model goes on as somebody else. */
const END =
  /(?<!["'`“])(?:<\|(?:im_end|eot_id|eom_id|end|endoftext|end_of_text|end_of_solution|return)\|>|(?<!<s>.*)<\/s>|<end_of_turn>|<｜end▁of▁sentence｜>)/s;

export function closingWithoutOpening(reply: string): RegExpExecArray | null {
  const closing = CLOSING.exec(reply);
  return closing && !OPENING.test(reply.slice(0, closing.index)) ? closing : null;
}

/** Returns the words of a reply, without the model's thoughts before them. */
export function withoutThoughts(reply: string): string {
  let words = reply;
  for (;;) {
    const thoughts = THOUGHTS.exec(words) ?? closingWithoutOpening(words);
    if (!thoughts) break;
    words = words.slice(thoughts.index + thoughts[0].length);
  }
  const end = END.exec(words);
  return end ? words.slice(0, end.index) : words;
}

/** Matches thoughts without any tag. Companions speak to the player, not about them. */
const MUSING =
  /^\s*the user\b|^\s*(?:okay|ok|alright|hmm+|so|first|let me|let's|now|we|i|the)\b.{0,150}?\b(?:the|this) (?:user|player)\b|^\s*(?:好的|好|嗯|首先|现在).{0,40}?(?:用户|玩家)/is;

/** Whether a reply broke off in thoughts that lack their opening tag. */
export const isMusing = (reply: string): boolean => MUSING.test(reply);

const WHOLE_SENTENCE = /\S.*?(?:[.!?…]["')\]]*\s|[。！？\n])/s;
const PLANNING =
  /^\s*(?:(?:okay|ok|alright|hmm+|so),? )?(?:we|i|let me|let's) (?:(?:need to|should|must) )?(?:respond|reply|answer|greet)\b/i;

/**
 * Whether the beginning of a reply may turn out to be thoughts. Waiting for the first sentence
 * delays nothing, because companions only say whole ones.
 */
export const mayBeMusing = (begun: string): boolean =>
  !WHOLE_SENTENCE.test(begun) || isMusing(begun) || PLANNING.test(begun);

/** Matches the end of a text that may become a tag once more of it arrives. */
const BEGUN_TAG = /(?:<(?:[a-z/|｜][^\s<>]*>?[ ,.;?]*)?|\[\/?[a-z]{0,5})$/i;

export const withoutBegunTag = (text: string): string => text.replace(BEGUN_TAG, '');
