import type { ToolOutcome } from './toolOutcome';
import type { ContentBlock, ModelProvider } from './types';

/** The id of a tool call, and its outcome. */
export type Answered = readonly [id: string, outcome: ToolOutcome];

/** Returns the tools' results for the model, with the first picture if it can see. */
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
  // Only Anthropic accepts pictures inside a result.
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
