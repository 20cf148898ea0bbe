/** Shortens a text of a pack or user to one line, without invisible characters. */
export const plain = (text: string, max = 40) =>
  text
    // biome-ignore lint/suspicious/noControlCharactersInRegex: it removes them
    .replace(/[\u0000-\u001f\u007f\u200b-\u200f\u202a-\u202e\u2066-\u2069]/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, max)
    .trimEnd();

/** These words mean one thing, even if the name ends in a plural. */
const ONE_OF_MANY = ['stack', 'can', 'pair', 'set', 'pile', 'bunch', 'box', 'jar', 'bag'];

function isPlural(name: string) {
  const [first = ''] = name.toLowerCase().split(' ');
  return /[^s]s$/i.test(name) && !ONE_OF_MANY.includes(first) && !/\b(of|on|with)\b/i.test(name);
}

export function withArticle(name: string) {
  if (isPlural(name)) return `some ${name}`;
  return /^[aeiou]/i.test(name) ? `an ${name}` : `a ${name}`;
}
