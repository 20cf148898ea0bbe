import { parseObjectText } from '#shared/json';

interface Section {
  /** Missing for the notes before any header. */
  header?: string;
  lines: string[];
}

/** The notes of a memory text by section, without what the file says about itself. */
export function parseMemory(text: string): Section[] {
  const lines = text.replaceAll('\r\n', '\n').split('\n');
  const start = lines.findIndex((line) => line.startsWith('- ') || line.startsWith('## '));
  const sections: Section[] = [{ lines: [] }];
  for (const line of start < 0 ? [] : lines.slice(start)) {
    if (line.startsWith('## ')) sections.push({ header: line, lines: [] });
    else if (line.trim()) sections.at(-1)?.lines.push(line);
  }
  return sections;
}

/** Adds to a memory text the notes that only the other one has. */
export function mergeMemoryMarkdown(target: string, local: string): string {
  if (!target.trim()) return local;
  if (!local.trim()) return target;
  const seen = new Set(target.split('\n').map((line) => line.trim()));
  const isFresh = (line: string) => {
    const isNew = !seen.has(line.trim());
    seen.add(line.trim());
    return isNew;
  };
  let merged = target;
  for (const { header, lines } of parseMemory(local)) {
    const fresh = lines.filter(isFresh);
    if (fresh.length === 0) continue;
    const added = fresh.map((line) => `${line}\n`).join('');
    const firstHeader = merged.search(/^## /m);
    if (header) merged = `${endOnce(merged)}\n${header}\n${added}`;
    else if (firstHeader < 0) merged = endOnce(merged) + added;
    else merged = `${merged.slice(0, firstHeader)}${added}\n${merged.slice(firstHeader)}`;
  }
  return merged;
}

const endOnce = (text: string) => `${text.replace(/[\r\n]+$/, '')}\n`;

/** Makes one log of two, in the order of time; a line without a time stays behind its neighbour. */
export function mergeJsonlByTs(target: string, local: string): string {
  const lines = new Set(`${target}\n${local}`.split('\n').map((line) => line.trim()));
  lines.delete('');
  let latest = Number.NEGATIVE_INFINITY;
  const timed = [...lines].map((line) => {
    const ts = parseObjectText(line)?.ts;
    if (typeof ts === 'number' && Number.isFinite(ts)) latest = ts;
    return { line, ts: latest };
  });
  // Not by subtraction, which two infinities have no answer to.
  timed.sort((a, b) => (a.ts < b.ts ? -1 : Number(a.ts > b.ts)));
  return timed.map(({ line }) => `${line}\n`).join('');
}
