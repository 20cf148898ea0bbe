/** Text from a pack or a user as one short line, without marks that nobody sees. */
export const plain = (text: string, max = 40) =>
  text
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what has to go.
    .replace(/[\u0000-\u001f\u007f\u200b-\u200f\u202a-\u202e\u2066-\u2069]/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, max)
    .trimEnd();

/** These stand for one thing, however the name ends. */
const ONE_OF_MANY = ['stack', 'can', 'pair', 'set', 'pile', 'bunch', 'box', 'jar', 'bag'];

function isPlural(name: string) {
  const [first = ''] = name.toLowerCase().split(' ');
  return /[^s]s$/i.test(name) && !ONE_OF_MANY.includes(first) && !/\b(of|on|with)\b/i.test(name);
}

export function withArticle(name: string) {
  if (isPlural(name)) return `some ${name}`;
  return /^[aeiou]/i.test(name) ? `an ${name}` : `a ${name}`;
}
