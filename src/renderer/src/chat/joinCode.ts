import type { ShownMessage } from './chatStore';

const FENCE = '```';
const OPENING_FENCE = /^\s*```[\w+-]*$/;

/** Joins the lines of a code block into one message. Companions send each line on its own. */
export function joinCode(rows: readonly ShownMessage[]): ShownMessage[] {
  const joined: ShownMessage[] = [];
  let code: string[] | undefined;
  for (const row of rows) {
    const isCompanionLine = row.role === 'companion' && !row.local;
    const block = joined.at(-1);
    if (code && block && isCompanionLine) {
      const closes = row.text.trim() === FENCE;
      if (!closes) code.push(row.text);
      joined[joined.length - 1] = { ...block, text: [...code, FENCE].join('\n') };
      if (closes) code = undefined;
    } else {
      code = isCompanionLine && OPENING_FENCE.test(row.text) ? [row.text] : undefined;
      joined.push(row);
    }
  }
  // Hide a block that has no lines yet.
  return joined.filter(({ role, text }) => role !== 'companion' || !OPENING_FENCE.test(text));
}
