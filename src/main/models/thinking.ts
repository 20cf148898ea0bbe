/** Models of OpenAI, xAI and Google that think before they speak. */
const THINKING = /^(o\d|gpt-[5-9]|grok-[4-9]|gemini-(2\.5|[3-9]))/;
const PLAIN = /-chat\b|non-reasoning/;

export function thinksFirst(model: string): boolean {
  // Services that pass on the models of others put the maker's name in front.
  const name = model.replace(/^.*\//, '');
  return THINKING.test(name) && !PLAIN.test(name);
}

/** These services count thoughts as output: a companion's short limit would leave no words. */
const THOUGHT_TOKENS = 2000;

/** What to tell a model's service for a reply of at most `maxTokens`. */
export const outputLimit = (model: string, maxTokens: number): number =>
  thinksFirst(model) ? maxTokens + THOUGHT_TOKENS : maxTokens;
