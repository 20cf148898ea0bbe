import { parseObjectText } from '#shared/json';

interface Section {
  /** Missing for notes before the first header. */
  header?: string;
  lines: string[];
}

/** Returns the notes of a memory text by section, without the file's introduction. */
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

/** Adds notes that only `local` has to `target`. */
export function mergeMemoryMarkdown(target: string, local: string): string {
  if (!target.trim()) return local;
  if (!local.trim()) return target;
  const seen = new Set(target.split('\n').map((line) => line.trim()));
  const isNewLine = (line: string) => {
    const isUnseen = !seen.has(line.trim());
    seen.add(line.trim());
    return isUnseen;
  };
  let merged = target;
  for (const { header, lines } of parseMemory(local)) {
    const newLines = lines.filter(isNewLine);
    if (newLines.length === 0) continue;
    const added = newLines.map((line) => `${line}\n`).join('');
    const firstHeader = merged.search(/^## /m);
    if (header) merged = `${withFinalNewline(merged)}\n${header}\n${added}`;
    else if (firstHeader < 0) merged = withFinalNewline(merged) + added;
    else merged = `${merged.slice(0, firstHeader)}${added}\n${merged.slice(firstHeader)}`;
  }
  return merged;
}

const withFinalNewline = (text: string) => `${text.replace(/[\r\n]+$/, '')}\n`;

/** Merges two logs by time. A line without a time stays after its predecessor. */
export function mergeJsonlByTs(target: string, local: string): string {
  const lines = new Set(`${target}\n${local}`.split('\n').map((line) => line.trim()));
  lines.delete('');
  let latest = Number.NEGATIVE_INFINITY;
  const timed = [...lines].map((line) => {
    const ts = parseObjectText(line)?.ts;
    if (typeof ts === 'number' && Number.isFinite(ts)) latest = ts;
    return { line, ts: latest };
  });
  // Don't subtract: the difference of two infinities is `NaN`.
  timed.sort((a, b) => (a.ts < b.ts ? -1 : Number(a.ts > b.ts)));
  return timed.map(({ line }) => `${line}\n`).join('');
}
