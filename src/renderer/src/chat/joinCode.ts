import type { ShownMessage } from './chatStore';

const FENCE = '```';
const OPENS = /^\s*```[\w+-]*$/;

/** She sends line by line. The lines of a block of code are shown as one, also while it grows. */
export function joinCode(rows: readonly ShownMessage[]): ShownMessage[] {
  const joined: ShownMessage[] = [];
  let code: string[] | undefined;
  for (const row of rows) {
    const hers = row.role === 'companion' && !row.local;
    const block = joined.at(-1);
    if (code && block && hers) {
      const closes = row.text.trim() === FENCE;
      if (!closes) code.push(row.text);
      joined[joined.length - 1] = { ...block, text: [...code, FENCE].join('\n') };
      if (closes) code = undefined;
    } else {
      code = hers && OPENS.test(row.text) ? [row.text] : undefined;
      joined.push(row);
    }
  }
  // A block begins to show with its first line.
  return joined.filter(({ role, text }) => role !== 'companion' || !OPENS.test(text));
}
