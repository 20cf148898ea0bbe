/** Models of OpenAI, xAI and Google that think before they speak. */
const THINKING = /^(o\d|gpt-[5-9]|grok-[4-9]|gemini-(2\.5|[3-9]))/;
const PLAIN = /-chat\b|non-reasoning/;

export function thinksFirst(model: string): boolean {
  // Services that offer models of several makers put the maker's name in front.
  const name = model.replace(/^.*\//, '');
  return THINKING.test(name) && !PLAIN.test(name);
}

/** Services count thinking as output: without this, a companion's short limit leaves no words. */
const THOUGHT_TOKENS = 2000;

/** Returns the limit to send to a service for a reply of at most `maxTokens`. */
export const outputLimit = (model: string, maxTokens: number): number =>
  thinksFirst(model) ? maxTokens + THOUGHT_TOKENS : maxTokens;
