/** A block of a version's notes. They come from the web, so they are never treated as HTML. */
export type Block =
  { kind: 'heading' | 'paragraph'; text: string } | { kind: 'list'; items: string[] };

const linesOf = (changelog: string) => changelog.replace(/\r\n/g, '\n').split('\n');

export function readChangelog(changelog: string): Block[] {
  const blocks: Block[] = [];
  let list: string[] | undefined;
  for (const raw of linesOf(changelog)) {
    const line = raw.trimEnd();
    const [, mark, text = ''] = /^(##|[-*])\s+(.*)$/.exec(line) ?? [];
    if (mark && mark !== '##') {
      if (!list) {
        list = [];
        blocks.push({ kind: 'list', items: list });
      }
      list.push(text);
      continue;
    }
    list = undefined;
    if (mark) blocks.push({ kind: 'heading', text });
    else if (line) blocks.push({ kind: 'paragraph', text: line.replace(/^#\s+/, '') });
  }
  return blocks;
}

/** Removes the first heading if it only repeats one of these titles. */
export function withoutTitle(changelog: string, titles: readonly string[]): string {
  const lines = linesOf(changelog);
  const first = lines.findIndex((line) => line.trim());
  const heading = /^#{1,3}\s+(.*)$/.exec(lines[first]?.trim() ?? '')?.[1];
  if (!heading || !titles.map(plain).includes(plain(heading))) return changelog;
  return lines
    .slice(first + 1)
    .join('\n')
    .replace(/^\s*\n/, '');
}

const plain = (title: string) =>
  title
    .replace(/[‘’ʼ`]/g, "'")
    .replace(/\bv(?=\d)/gi, '')
    .replace(/\s+/g, ' ')
    .replace(/[\s:.!-]+$/, '')
    .trim()
    .toLowerCase();

const BULLET = /^[-*•]\s+/;
const LONG = 80;

/** Returns the most informative line of the notes. */
export function topLine(changelog: string): string {
  const lines = linesOf(changelog)
    .map((line) => line.trim())
    .filter(Boolean);
  const line =
    lines.find((line) => BULLET.test(line)) ?? lines.find((line) => !/^#{1,6}\s/.test(line)) ?? '';
  const text = line.replace(BULLET, '').replace(/\*\*|__|`/g, '');
  const sentence = text.length > LONG ? /^.{19,}?[.!?](?=\s)/.exec(text)?.[0] : undefined;
  return (sentence ?? text).trim();
}
