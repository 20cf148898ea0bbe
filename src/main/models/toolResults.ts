import type { ToolOutcome } from './toolOutcome';
import type { ContentBlock, ModelProvider } from './types';

/** A call of a tool, by its id, and what came of it. */
export type Answered = readonly [id: string, outcome: ToolOutcome];

/** Tells the model what its tools found, with the first picture that there is, if it can see. */
export function toolResults(
  answered: readonly Answered[],
  { kind, vision }: Pick<ModelProvider, 'kind' | 'vision'>,
): ContentBlock[] {
  const shown = vision === 'no' ? undefined : answered.find(([, outcome]) => outcome.picture);
  const picture = shown?.[1].picture;
  const image = picture && {
    type: 'image' as const,
    source: { type: 'base64' as const, ...picture },
  };
  // Only Anthropic takes pictures inside of a result.
  const isInside = kind === 'anthropic';
  const results = answered.map(([id, { content, is_error, picture: own }]): ContentBlock => {
    const text = { type: 'text' as const, text: content };
    return {
      type: 'tool_result',
      tool_use_id: id,
      content: image && own === picture && isInside ? [text, image] : content,
      ...(is_error && { is_error }),
    };
  });
  return image && !isInside ? [...results, image] : results;
}
